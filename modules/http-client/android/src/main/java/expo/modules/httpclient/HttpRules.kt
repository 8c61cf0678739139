package expo.modules.httpclient

import okhttp3.ConnectionPool
import okhttp3.OkHttpClient

/** Websockets keep to neither: OkHttp leaves both out for them. */
fun OkHttpClient.Builder.withRules(): OkHttpClient.Builder {
  val lines = ConnectionPool()
  return connectionPool(lines).addNetworkInterceptor(SentOnce()).eventListenerFactory { DeadLines(lines) }
}
