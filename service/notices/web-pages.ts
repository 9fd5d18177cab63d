import { id, refuse } from '../core/fields'
import { documentPage } from '../core/html'
import { webPage } from '../core/web-pages'

export default {
  '/api/chat/index_mobile/user_id/:user_id/app_token/:app_token': webPage('anyone', { user_id: id('账号') }, ({ user_id }, { account }) =>
    user_id === account.user_id ? documentPage('会话功能尚未接入', '会员的留言可在“会员留言”中查看。') : refuse('账号不正确，请重新登录'),
  ),
}
