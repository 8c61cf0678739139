import ExpoModulesCore

#if canImport(WechatOpenSDK)
  import WechatOpenSDK
#endif

/// Receives WeChat's responses when the user returns to the app, by a universal link or by the app's URL scheme.
public class WeChatAppDelegateSubscriber: ExpoAppDelegateSubscriber, WXApiDelegate {
  // `nonisolated`, because `WeChatModule` sets this when it is created, which may be on any thread.
  nonisolated(unsafe) static var onResponse: (([String: Any]) -> Void)?

  public func application(_ app: UIApplication, open url: URL, options: [UIApplication.OpenURLOptionsKey: Any] = [:]) -> Bool {
    WXApi.handleOpen(url, delegate: self)
  }

  public func application(
    _ application: UIApplication,
    continue userActivity: NSUserActivity,
    restorationHandler: @escaping ([UIUserActivityRestoring]?) -> Void
  ) -> Bool {
    WXApi.handleOpenUniversalLink(userActivity, delegate: self)
  }

  public func onResp(_ response: BaseResp) {
    var answer: [String: Any] = ["type": "other", "errCode": Int(response.errCode), "errStr": response.errStr ?? ""]
    if let auth = response as? SendAuthResp {
      answer.merge(["type": "auth", "code": auth.code ?? "", "state": auth.state ?? ""]) { $1 }
    } else if let miniProgram = response as? WXLaunchMiniProgramResp {
      answer.merge(["type": "miniProgram", "extMsg": miniProgram.extMsg ?? ""]) { $1 }
    }
    Self.onResponse?(answer)
  }
}
