package expo.modules.httpclient

import java.io.IOException
import java.net.Socket
import java.net.SocketTimeoutException
import java.util.Collections
import java.util.WeakHashMap
import java.util.concurrent.TimeUnit.MINUTES
import kotlin.time.Duration
import kotlin.time.Duration.Companion.seconds
import kotlin.time.TimeMark
import kotlin.time.TimeSource.Monotonic.markNow
import okhttp3.Call
import okhttp3.Connection
import okhttp3.ConnectionPool
import okhttp3.EventListener
import okhttp3.HttpUrl
import okhttp3.Protocol
import okhttp3.Response
import okhttp3.internal.connection.RealConnection

/**
 * The lines of all clients. After a dead spot OkHttp would go on over those that it has, on which no answer comes any
 * more. Here, whatever follows a call that has failed gets new ones. What still runs on an old line may end there, such
 * as an upload over a weak one: asking whether that is alive (`pingInterval`) would end it.
 */
class Lines(
  /** The app's own limits for calls are 5 seconds and more; what ends sooner, people have left. */
  private val patience: Duration = 3.seconds,
) : EventListener.Factory {
  /** As many as the clients for calls, pictures and sockets would keep by themselves. */
  val pool = ConnectionPool(15, 5, MINUTES)
  private val used = Collections.synchronizedSet(Collections.newSetFromMap(WeakHashMap<Connection, Boolean>()))

  override fun create(call: Call): EventListener = Watch()

  private fun leaveAll() {
    // The pool only gives up lines that rest.
    synchronized(used) { used.toList() }.forEach { line ->
      if (line is RealConnection) synchronized(line) { line.noNewExchanges = true }
    }
    pool.evictAll()
  }

  private inner class Watch : EventListener() {
    private var waitsSince: TimeMark? = null

    override fun proxySelectStart(call: Call, url: HttpUrl) {
      waitsSince = markNow()
    }

    override fun requestHeadersStart(call: Call) {
      waitsSince = markNow()
    }

    override fun responseHeadersEnd(call: Call, response: Response) {
      waitsSince = null
    }

    /**
     * OkHttp takes it for granted that a line which was in use seconds ago is still there. Where the platform has closed
     * it, `SentOnce` could only say that no answer came. OkHttp takes another line when this one is closed here, too.
     */
    override fun connectionAcquired(call: Call, connection: Connection) {
      val isNew = used.add(connection)
      if (isNew || call.request().method == "GET" || connection.protocol() != Protocol.HTTP_1_1) return
      if (connection.socket().isLeft()) connection.socket().close()
    }

    override fun callFailed(call: Call, ioe: IOException) {
      // Whoever scrolls past a picture gives it up, which says nothing about its line.
      val inVain = waitsSince?.run { elapsedNow() >= patience } == true
      if (inVain || !call.isCanceled()) leaveAll()
    }
  }
}

/** Nothing comes over a line that rests, but for its end. */
private fun Socket.isLeft(): Boolean =
  try {
    soTimeout = 1
    getInputStream().read()
    true
  } catch (_: SocketTimeoutException) {
    false
  } catch (_: IOException) {
    true
  }
