import ExpoModulesCore

#if canImport(WechatOpenSDK)
  import WechatOpenSDK
#endif

/// Hears WeChat coming back to the app, by the universal link or by the app's own scheme.
public class WeChatAppDelegateSubscriber: ExpoAppDelegateSubscriber, WXApiDelegate {
  // The module sets it when it is made, which needn't be on the main thread.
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
