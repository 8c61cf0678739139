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
 * OkHttp sends a call again by itself when the line breaks before the answer, though the platform may have carried it
 * out. Here, what changes something fails then, so that the app looks what became of it. Redirects are answers, and
 * lead on.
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

  /** The other side has said that it never looked at the call. */
  private fun isUnread(error: IOException) =
    error is ConnectionShutdownException ||
      (error is StreamResetException && error.errorCode == ErrorCode.REFUSED_STREAM)

  private companion object {
    /** OkHttp sends again after these, too. A gateway that says so doesn't know what the platform has done. */
    val REPEATED_ANSWERS = setOf(408, 503)
  }
}
