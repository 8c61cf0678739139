// WeChat's SDK is either a framework, which Swift imports by name, or a library, which only has headers like this one.
#if __has_include(<WXApi.h>)
#import <WXApi.h>
#endif
