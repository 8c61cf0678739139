package expo.modules.httpclient

import java.io.IOException
import java.net.ProtocolException
import java.util.Collections
import java.util.WeakHashMap
import okhttp3.Call
import okhttp3.Interceptor
import okhttp3.Response
import okhttp3.internal.http2.ConnectionShutdownException
import okhttp3.internal.http2.ErrorCode
import okhttp3.internal.http2.StreamResetException

/**
 * Makes sure that a request that changes something, such as a payment, is sent only once. If the connection breaks before
 * the response, OkHttp would send the request again by itself, although the server may have processed it. Here, the
 * request fails instead, and the app checks on the server what has happened. Redirects are responses, and are followed.
 */
class SentOnce : Interceptor {
  private val unanswered = Collections.synchronizedSet(Collections.newSetFromMap(WeakHashMap<Call, Boolean>()))

  override fun intercept(chain: Interceptor.Chain): Response {
    val request = chain.request()
    if (request.method == "GET") return chain.proceed(request)

    val call = chain.call()
    if (call in unanswered) throw ProtocolException("No answer has come, and the call may be carried out")
    try {
      return chain.proceed(request).also { if (it.code in REPEATED_ANSWERS) unanswered += call }
    } catch (error: IOException) {
      if (!isUnread(error)) unanswered += call
      throw error
    }
  }

  /** Whether the server has reported that it never processed the request. Then it is safe to send it again. */
  private fun isUnread(error: IOException) =
    error is ConnectionShutdownException ||
      (error is StreamResetException && error.errorCode == ErrorCode.REFUSED_STREAM)

  private companion object {
    /**
     * Status codes after which OkHttp would also send a request again. They may come from a gateway, which doesn't know
     * whether the server has processed the request.
     */
    val REPEATED_ANSWERS = setOf(408, 503)
  }
}
