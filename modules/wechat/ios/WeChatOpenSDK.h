// WeChat's SDK comes with a module, which Swift imports by its name, or with headers alone: of a framework, or of a library.
#if __has_include(<WechatOpenSDK/WXApi.h>)
#import <WechatOpenSDK/WXApi.h>
#elif __has_include(<WXApi.h>)
#import <WXApi.h>
#endif
