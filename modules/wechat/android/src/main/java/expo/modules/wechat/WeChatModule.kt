package expo.modules.wechat

import android.content.Context
import android.util.Base64
import com.tencent.mm.opensdk.constants.Build
import com.tencent.mm.opensdk.modelbase.BaseReq
import com.tencent.mm.opensdk.modelbiz.WXLaunchMiniProgram
import com.tencent.mm.opensdk.modelmsg.SendAuth
import com.tencent.mm.opensdk.modelmsg.SendMessageToWX
import com.tencent.mm.opensdk.modelmsg.WXImageObject
import com.tencent.mm.opensdk.modelmsg.WXMediaMessage
import com.tencent.mm.opensdk.modelmsg.WXTextObject
import com.tencent.mm.opensdk.modelmsg.WXWebpageObject
import com.tencent.mm.opensdk.modelpay.PayReq
import com.tencent.mm.opensdk.openapi.WXAPIFactory
import expo.modules.kotlin.exception.CodedException
import expo.modules.kotlin.exception.Exceptions
import expo.modules.kotlin.modules.Module
import expo.modules.kotlin.modules.ModuleDefinition
import java.util.UUID

/** Passes calls from JavaScript to WeChat's SDK. src/platform/otherApps/wechat.ts describes all parameters and results. */
class WeChatModule : Module() {
  private val context: Context
    get() = appContext.reactContext ?: throw Exceptions.ReactContextLost()

  override fun definition() = ModuleDefinition {
    Name("WeChat")
    Events("WeChatResp")

    OnCreate { WeChat.onResponse = { answer -> sendEvent("WeChatResp", answer) } }
    OnDestroy { WeChat.onResponse = null }

    AsyncFunction("registerApp") { appId: String ->
      val api = WXAPIFactory.createWXAPI(context, appId, true)
      if (!api.registerApp(appId)) throw CodedException("NOT_REGISTERED", "微信注册失败", null)
      WeChat.api = api
    }

    AsyncFunction("isWXInstalled") { WXAPIFactory.createWXAPI(context, null).isWXAppInstalled }

    AsyncFunction("getVersion") { Build.SDK_VERSION_NAME }

    AsyncFunction("sendAuthRequest") { scope: String, state: String ->
      send(SendAuth.Req().also {
        it.scope = scope
        it.state = state
      })
    }

    AsyncFunction("launchMiniProgram") { userName: String, path: String, type: Int ->
      send(WXLaunchMiniProgram.Req().also {
        it.userName = userName
        it.path = path
        it.miniprogramType = type
      })
    }

    AsyncFunction("pay") { request: Map<String, String> ->
      send(PayReq().also {
        it.appId = request["appId"]
        it.partnerId = request["partnerId"]
        it.prepayId = request["prepayId"]
        it.packageValue = request["package"]
        it.nonceStr = request["nonceStr"]
        it.timeStamp = request["timeStamp"]
        it.sign = request["sign"]
      })
    }

    AsyncFunction("shareText") { text: String, scene: Int ->
      share(WXMediaMessage(WXTextObject(text)).also { it.description = text }, scene)
    }

    AsyncFunction("shareWebpage") { url: String, title: String, description: String, thumbnail: String, scene: Int ->
      share(
        WXMediaMessage(WXWebpageObject(url)).also {
          it.title = title
          it.description = description
          if (thumbnail.isNotEmpty()) it.thumbData = Base64.decode(thumbnail, Base64.DEFAULT)
        },
        scene,
      )
    }

    AsyncFunction("shareImage") { image: String, scene: Int ->
      share(WXMediaMessage(WXImageObject(Base64.decode(image, Base64.DEFAULT))), scene)
    }
  }

  private fun share(content: WXMediaMessage, scene: Int) =
    send(SendMessageToWX.Req().also {
      it.message = content
      it.scene = scene
    })

  private fun send(request: BaseReq) {
    request.transaction = UUID.randomUUID().toString()
    val api = WeChat.api ?: throw CodedException("NOT_REGISTERED", "微信尚未注册", null)
    if (!api.sendReq(request)) throw CodedException("SEND_FAILED", "无法打开微信", null)
  }
}
