import { MANUAL_UPLOAD_PAGE, SHOWING, showingChoices } from '@/contract/storefront'
import { id } from '../core/fields'
import { htmlPage, markup, pageScript } from '../core/html'
import { MAX_FILE } from '../core/pictures'
import { webPage } from '../core/web-pages'
import { ProjectManuals } from './tables'

// It looks as the app's own forms do. The browser's file field speaks the browser's language, so it lies unseen over ours.
const STYLE = markup`<style>h1{display:none}body{max-width:none;padding:12px;background:#f3f5f7;font-size:14px;line-height:1.5}
section{padding:6px 16px;border-radius:12px;background:#fff}.row{position:relative;display:flex;align-items:center;gap:12px;min-height:46px}.row+.row{border-top:1px solid #e9edf1}.row>b{flex:none;width:6em;font-weight:400;color:#4f5b69}.row>span{flex:1;min-width:0;overflow-wrap:anywhere}
input,button{font:inherit;color:inherit}[name=name]{flex:1;min-width:0;height:44px;padding:0;border:0;outline:0;background:none}small{display:block;font-size:12px;color:#4f5b69}[type=file]{position:absolute;inset:0;width:100%;opacity:0}#chosen{color:#0f62d6}
.row label{position:relative;display:inline-block;margin-right:8px}[type=radio]{position:absolute;inset:0;margin:0;width:100%;height:100%;opacity:0}[type=radio]+i{display:block;padding:0 12px;border:1px solid #e9edf1;border-radius:17px;line-height:32px;font-style:normal}:checked+i{border-color:#0f62d6;background:#e8f0fd;color:#0f62d6}:focus-visible+i{outline:2px solid #0f62d6}
footer{position:fixed;inset:auto 0 0;padding:8px 16px;border-top:1px solid #e9edf1;background:#fff}button{width:100%;min-height:46px;border:0;border-radius:23px;background:#0f62d6;color:#fff;font-size:16px;font-weight:600}button:disabled{opacity:.5}output{display:block;padding:12px 4px 70px;color:#c22b2b}</style>`

const SCRIPT = pageScript(`
const form = document.forms[0]
const tell = (message) => { form.fault.value = message; form.save.disabled = false }
form.file.onchange = () => { document.getElementById('chosen').textContent = form.file.files[0]?.name ?? '选择文件'; form.fault.value = '' }
form.onsubmit = async (event) => {
  event.preventDefault()
  const body = new FormData(form)
  const [chosen] = form.file.files
  if (!body.get('name').trim()) return tell('请输入手册名称')
  if (!chosen) body.delete('file')
  else if (chosen.size > ${MAX_FILE}) return tell('文件不能超过10MB')
  body.set('app_token', new URLSearchParams(location.search).get('app_token'))
  tell('')
  form.save.disabled = true
  const reply = await fetch('/api/Manual/add_edit', { method: 'POST', body }).then((answer) => answer.json()).catch(() => ({}))
  if (reply.status === 1) parent.postMessage({ saved: true }, '*')
  else tell(reply.msg || '上传失败，请检查网络后重试')
}
`)

export default {
  [MANUAL_UPLOAD_PAGE]: webPage('store.write', { id: id() }, ({ id }, { records }) => {
    const manual = id ? records.need(ProjectManuals, id) : undefined
    const options = showingChoices().map(
      ({ value, name }) =>
        markup`<label><input type="radio" name="is_show" value="${value}" ${value === (manual?.is_show ?? SHOWING.shown) ? 'checked' : ''}><i>${name}</i></label>`,
    )
    const kept = manual && markup`<small>不选则保留：${decodeURIComponent(manual.file_url.split('/').at(-1)!)}</small>`
    return htmlPage('上传项目手册', [
      STYLE,
      markup`<form><input type="hidden" name="app_token"><input type="hidden" name="id" value="${id}">
<section><label class="row"><b>手册名称</b><input name="name" maxlength="60" placeholder="请输入手册名称" value="${manual?.name}"></label>
<label class="row"><b>文件</b><span><input type="file" name="file"><span id="chosen">选择文件</span><small>不超过10MB</small>${kept}</span></label>
<div class="row"><b>是否显示</b><span>${options}</span></div></section>
<output name="fault"></output><footer><button name="save">保存</button></footer></form>`,
      SCRIPT,
    ])
  }),
}
