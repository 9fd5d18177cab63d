import { MANUAL_UPLOAD_PAGE, SHOWING, showingChoices } from '@/contract/storefront'
import { id } from '../core/fields'
import { htmlPage, markup } from '../core/html'
import { MAX_FILE } from '../core/pictures'
import { webPage } from '../core/web-pages'
import { ProjectManuals } from './tables'

// The app's head names the page already. The browser's own file field speaks the browser's language, so it lies unseen over ours.
const STYLE = markup`<style>h1{display:none}label{display:block;margin-bottom:16px}small{display:block;color:#5b6776;overflow-wrap:anywhere}
input,select,button{box-sizing:border-box;width:100%;min-height:44px;padding:8px 12px;border:1px solid #d5dbe3;border-radius:8px;background:#fff;font:inherit;font-size:16px}
button{border:0;background:#0f62d6;color:#fff;font-weight:600}button:disabled{opacity:.5}label{position:relative}[type=file]{position:absolute;inset:0;opacity:0}#chosen{display:block;padding:10px 12px;border:1px dashed #0f62d6;border-radius:8px;color:#0f62d6;overflow-wrap:anywhere}
output{display:block;min-height:36px;color:#c62f2f}</style>`

const SCRIPT = markup`<script>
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
</script>`

export default {
  [MANUAL_UPLOAD_PAGE]: webPage('store.write', { id: id() }, ({ id }, { records }) => {
    const manual = id ? records.need(ProjectManuals, id) : undefined
    const options = showingChoices().map(
      ({ value, name }) =>
        markup`<option value="${value}" ${value === (manual?.is_show ?? SHOWING.shown) ? 'selected' : ''}>${name}</option>`,
    )
    const kept = manual && markup`<small>不选则保留：${decodeURIComponent(manual.file_url.split('/').at(-1)!)}</small>`
    return htmlPage('上传项目手册', [
      STYLE,
      markup`<form><input type="hidden" name="app_token"><input type="hidden" name="id" value="${id}">
<label>手册名称<input name="name" maxlength="60" placeholder="请输入手册名称" value="${manual?.name}"></label>
<label>文件（不超过10MB）<input type="file" name="file"><span id="chosen">选择文件</span>${kept}</label>
<label>是否显示<select name="is_show">${options}</select></label>
<output name="fault"></output><button name="save">保存</button></form>`,
      SCRIPT,
    ])
  }),
}
