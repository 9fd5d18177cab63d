import { LATER_VERSION } from './store'

interface Settings {
  PORT: string
  DATA_DIR: string
  SERVICE_URL?: string
}

/** What whoever starts the service can do about it; undefined where the error must speak for itself. */
export function faultAtStart({ code = '', syscall }: NodeJS.ErrnoException, { PORT, DATA_DIR, SERVICE_URL }: Settings): string | undefined {
  const port = `请用 PORT 换一个端口，例如 PORT=${Number(PORT) + 1 || 8081} npm start`
  const folder = `数据文件夹 ${DATA_DIR} `
  const faults: [codes: string, message: string][] = [
    ['EADDRINUSE', `端口 ${PORT} 已被占用。${port}`],
    ['ERR_SOCKET_BAD_PORT', `PORT 不是有效的端口：${PORT}`],
    ['ERR_INVALID_URL', `SERVICE_URL 不是有效的地址：${SERVICE_URL}`],
    ['ENOSPC SQLITE_FULL SQLITE_IOERR', `${folder}所在的磁盘已满，请腾出空间后再启动`],
    [LATER_VERSION, `${folder}由更新的版本写过，这个版本不能打开。请升级程序，或换回升级前的备份`],
    ['SQLITE_BUSY', `${folder}正被另一个服务使用。请先停止它，或用 DATA_DIR 换一个`],
    ['SQLITE_NOTADB SQLITE_CORRUPT', `${folder}中的数据库已损坏，请把整个文件夹换成备份`],
    ['EACCES EPERM EROFS EEXIST ENOTDIR ENOENT SQLITE_CANTOPEN SQLITE_READONLY', `${folder}不能写入，请检查权限，或用 DATA_DIR 换一个`],
  ]
  if (syscall === 'listen' && code === 'EACCES') return `没有权限使用端口 ${PORT}。${port}`
  return faults.find(([codes]) => codes.split(' ').includes(code))?.[1]
}
