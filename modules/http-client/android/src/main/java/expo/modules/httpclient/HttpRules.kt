package expo.modules.httpclient

import kotlin.time.Duration
import kotlin.time.Duration.Companion.seconds
import okhttp3.ConnectionPool
import okhttp3.OkHttpClient

/**
 * Clients that share their lines learn from each other which are dead. The app's own limits for calls are
 * 5 seconds and more; what ends sooner, people have left. OkHttp applies neither rule to websockets.
 */
fun OkHttpClient.Builder.withRules(lines: ConnectionPool, patience: Duration = 3.seconds): OkHttpClient.Builder =
  connectionPool(lines).addNetworkInterceptor(SentOnce()).eventListenerFactory { DeadLines(lines, patience) }
