// WeChat's SDK comes as a framework, which Swift imports by its name, or as a library with these headers alone.
#if __has_include(<WXApi.h>)
#import <WXApi.h>
#endif
