package expo.modules.httpclient

import java.io.IOException
import kotlin.time.Duration
import kotlin.time.TimeSource.Monotonic.markNow
import okhttp3.Call
import okhttp3.Connection
import okhttp3.ConnectionPool
import okhttp3.EventListener
import okhttp3.internal.connection.RealConnection

/**
 * After a dead spot OkHttp would go on over the lines that it has, on which no answer comes any more. Here, the calls
 * after one that has failed get new lines. What still runs on an old one may end there, such as an upload over a weak
 * line: asking whether that is alive (`pingInterval`) would end it.
 */
class DeadLines(private val lines: ConnectionPool, private val patience: Duration) : EventListener() {
  private var line: Connection? = null
  private var since = markNow()

  override fun connectionAcquired(call: Call, connection: Connection) {
    line = connection
    since = markNow()
  }

  override fun callFailed(call: Call, ioe: IOException) {
    // Whoever scrolls past a picture gives it up at once, which says nothing about its line.
    if (call.isCanceled() && since.elapsedNow() < patience) return
    // The pool only gives up lines that rest.
    (line as? RealConnection)?.let { synchronized(it) { it.noNewExchanges = true } }
    lines.evictAll()
  }
}
