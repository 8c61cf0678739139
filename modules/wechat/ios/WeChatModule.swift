import ExpoModulesCore

#if canImport(WechatOpenSDK)
  import WechatOpenSDK
#endif

/// Passes calls from JavaScript to WeChat's SDK. src/platform/otherApps/wechat.ts describes all parameters and results.
public class WeChatModule: Module {
  private static let noUniversalLink = Exception(
    name: "WeChat", description: "没有设置通用链接", code: "NO_UNIVERSAL_LINK")

  private let universalLink = Bundle.main.object(forInfoDictionaryKey: "WeChatUniversalLink") as? String
  private var isRegistered = false

  public func definition() -> ModuleDefinition {
    Name("WeChat")
    Events("WeChatResp")

    OnCreate {
      WeChatAppDelegateSubscriber.onResponse = { [weak self] answer in self?.sendEvent("WeChatResp", answer) }
    }
    OnDestroy { WeChatAppDelegateSubscriber.onResponse = nil }

    AsyncFunction("registerApp") { (appId: String) in
      guard let link = self.universalLink else { throw Self.noUniversalLink }
      self.isRegistered = WXApi.registerApp(appId, universalLink: link)
      if !self.isRegistered { throw Exception(name: "WeChat", description: "微信注册失败", code: "NOT_REGISTERED") }
    }.runOnQueue(.main)

    AsyncFunction("isWXInstalled") { WXApi.isWXAppInstalled() }.runOnQueue(.main)

    AsyncFunction("getVersion") { WXApi.getVersion() }

    AsyncFunction("sendAuthRequest") { (scope: String, state: String, promise: Promise) in
      let request = SendAuthReq()
      request.scope = scope
      request.state = state
      self.send(request, promise)
    }.runOnQueue(.main)

    AsyncFunction("launchMiniProgram") { (userName: String, path: String, type: UInt, promise: Promise) in
      let request = WXLaunchMiniProgramReq()
      request.userName = userName
      request.path = path
      request.miniProgramType = WXMiniProgramType(rawValue: numericCast(type)) ?? .release
      self.send(request, promise)
    }.runOnQueue(.main)

    AsyncFunction("pay") { (fields: [String: String], promise: Promise) in
      let request = PayReq()
      request.partnerId = fields["partnerId"] ?? ""
      request.prepayId = fields["prepayId"] ?? ""
      request.package = fields["package"] ?? ""
      request.nonceStr = fields["nonceStr"] ?? ""
      request.timeStamp = UInt32(fields["timeStamp"] ?? "") ?? 0
      request.sign = fields["sign"] ?? ""
      self.send(request, promise)
    }.runOnQueue(.main)

    AsyncFunction("shareText") { (text: String, scene: Int32, promise: Promise) in
      let request = SendMessageToWXReq()
      request.bText = true
      request.text = text
      request.scene = scene
      self.send(request, promise)
    }.runOnQueue(.main)

    AsyncFunction("shareWebpage") { (url: String, title: String, description: String, thumbnail: String, scene: Int32, promise: Promise) in
      let page = WXWebpageObject()
      page.webpageUrl = url
      let message = WXMediaMessage()
      message.title = title
      message.description = description
      message.thumbData = Data(base64Encoded: thumbnail) ?? Data()
      message.mediaObject = page
      self.share(message, scene, promise)
    }.runOnQueue(.main)

    AsyncFunction("shareImage") { (image: String, scene: Int32, promise: Promise) in
      let picture = WXImageObject()
      picture.imageData = Data(base64Encoded: image) ?? Data()
      let message = WXMediaMessage()
      message.mediaObject = picture
      self.share(message, scene, promise)
    }.runOnQueue(.main)
  }

  private func share(_ message: WXMediaMessage, _ scene: Int32, _ promise: Promise) {
    let request = SendMessageToWXReq()
    request.bText = false
    request.message = message
    request.scene = scene
    send(request, promise)
  }

  private func send(_ request: BaseReq, _ promise: Promise) {
    if universalLink == nil { return promise.reject(Self.noUniversalLink) }
    if !isRegistered { return promise.reject("NOT_REGISTERED", "微信尚未注册") }
    WXApi.send(request) { taken in
      if taken { promise.resolve() } else { promise.reject("SEND_FAILED", "无法打开微信") }
    }
  }
}
