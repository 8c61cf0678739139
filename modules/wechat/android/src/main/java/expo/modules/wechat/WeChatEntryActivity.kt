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

/** Connects the module with the activity below: the registered SDK, and the listener for WeChat's responses. */
internal object WeChat {
  var api: IWXAPI? = null
  var onResponse: ((Map<String, Any?>) -> Unit)? = null
}

/** WeChat opens this activity to deliver its response. The activity shows nothing, and returns to the app at once. */
class WeChatEntryActivity : Activity(), IWXAPIEventHandler {
  override fun onCreate(savedInstanceState: Bundle?) {
    super.onCreate(savedInstanceState)
    take(intent)
  }

  override fun onNewIntent(intent: Intent) {
    super.onNewIntent(intent)
    take(intent)
  }

  // `handleIntent` checks that the intent really comes from WeChat.
  private fun take(intent: Intent) {
    WeChat.api?.handleIntent(intent, this)
    // If the user has closed the app in the meantime, start it again.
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
