package expo.modules.wechat

import android.app.Activity
import android.content.Intent
import android.os.Bundle
import com.tencent.mm.opensdk.modelbase.BaseReq
import com.tencent.mm.opensdk.modelbase.BaseResp
import com.tencent.mm.opensdk.modelbiz.WXLaunchMiniProgram
import com.tencent.mm.opensdk.modelmsg.SendAuth
import com.tencent.mm.opensdk.openapi.IWXAPI
import com.tencent.mm.opensdk.openapi.IWXAPIEventHandler

/** The SDK as it was registered, and who hears WeChat's answers. */
internal object WeChat {
  var api: IWXAPI? = null
  var onResponse: ((Map<String, Any?>) -> Unit)? = null
}

/** Where WeChat comes back to. It shows nothing and makes way for the app at once. */
class WeChatEntryActivity : Activity(), IWXAPIEventHandler {
  override fun onCreate(savedInstanceState: Bundle?) {
    super.onCreate(savedInstanceState)
    take(intent)
  }

  override fun onNewIntent(intent: Intent) {
    super.onNewIntent(intent)
    take(intent)
  }

  // The SDK checks that the intent comes from WeChat.
  private fun take(intent: Intent) {
    WeChat.api?.handleIntent(intent, this)
    // Nothing lies below when people have closed the app meanwhile.
    if (isTaskRoot) packageManager.getLaunchIntentForPackage(packageName)?.let { startActivity(it) }
    finish()
  }

  override fun onReq(request: BaseReq) {}

  override fun onResp(response: BaseResp) {
    val answer = mapOf("errCode" to response.errCode, "errStr" to response.errStr)
    val details = when (response) {
      is SendAuth.Resp -> mapOf("type" to "auth", "code" to response.code, "state" to response.state)
      is WXLaunchMiniProgram.Resp -> mapOf("type" to "miniProgram", "extMsg" to response.extMsg)
      else -> mapOf("type" to "other")
    }
    WeChat.onResponse?.invoke(answer + details)
  }
}
