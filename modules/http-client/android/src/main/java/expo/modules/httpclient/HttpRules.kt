package expo.modules.httpclient

import okhttp3.OkHttpClient

/** OkHttp applies neither rule to websockets. */
fun OkHttpClient.Builder.withRules(lines: Lines): OkHttpClient.Builder =
  connectionPool(lines.pool).addNetworkInterceptor(SentOnce()).eventListenerFactory(lines)
