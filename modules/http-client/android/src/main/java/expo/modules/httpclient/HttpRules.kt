package expo.modules.httpclient

import okhttp3.Dispatcher
import okhttp3.OkHttpClient

/** OkHttp applies none of these rules to websockets. */
fun OkHttpClient.Builder.withRules(lines: Lines): OkHttpClient.Builder =
  connectionPool(lines.pool)
    // By itself it asks a host five things at a time: as many that hang after a dead spot would keep all others waiting.
    .dispatcher(Dispatcher().apply { maxRequestsPerHost = 20 })
    .addNetworkInterceptor(SentOnce())
    .addNetworkInterceptor(lines)
    .eventListenerFactory(lines)
