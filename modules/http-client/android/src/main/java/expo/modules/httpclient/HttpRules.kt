package expo.modules.httpclient

import okhttp3.Dispatcher
import okhttp3.OkHttpClient

/** Adds the app's rules for connections and retries to an HTTP client. OkHttp doesn't apply them to WebSockets. */
fun OkHttpClient.Builder.withRules(lines: Lines): OkHttpClient.Builder =
  connectionPool(lines.pool)
    // By default, OkHttp sends only five requests to a host at a time. If five of them hang because the phone had no
    // reception for a moment, all others would have to wait.
    .dispatcher(Dispatcher().apply { maxRequestsPerHost = 20 })
    .addNetworkInterceptor(SentOnce())
    .addNetworkInterceptor(lines)
    .eventListenerFactory(lines)
