package expo.modules.httpclient

import java.io.IOException
import java.net.Socket
import java.net.SocketTimeoutException
import java.util.Collections
import java.util.WeakHashMap
import java.util.concurrent.TimeUnit.MINUTES
import kotlin.time.Duration.Companion.seconds
import kotlin.time.TimeMark
import kotlin.time.TimeSource
import okhttp3.Call
import okhttp3.Connection
import okhttp3.ConnectionPool
import okhttp3.EventListener
import okhttp3.HttpUrl
import okhttp3.Interceptor
import okhttp3.Protocol
import okhttp3.Response
import okhttp3.ResponseBody.Companion.asResponseBody
import okhttp3.internal.connection.RealConnection
import okio.Buffer
import okio.ForwardingSource
import okio.buffer

/**
 * The lines of all clients. After a dead spot OkHttp would go on over those that it has, on which no answer comes any
 * more. Here, whatever follows a call that has failed gets new ones. What still runs on an old line may end there, such
 * as an upload over a weak one: asking whether that is alive (`pingInterval`) would end it.
 */
class Lines(private val time: TimeSource = TimeSource.Monotonic) : EventListener.Factory, Interceptor {
  /** As many as the clients for calls, pictures and sockets would keep by themselves. */
  val pool = ConnectionPool(15, 5, MINUTES)
  private val used = Collections.synchronizedSet(Collections.newSetFromMap(WeakHashMap<Connection, Boolean>()))

  private val watches = Collections.synchronizedMap(WeakHashMap<Call, Watch>())

  override fun create(call: Call): EventListener = Watch().also { watches[call] = it }

  /** Notices each piece of an answer: a line on which one comes slowly isn't dead. */
  override fun intercept(chain: Interceptor.Chain): Response {
    val response = chain.proceed(chain.request())
    val body = response.body ?: return response
    val watch = watches[chain.call()]
    val noticed = object : ForwardingSource(body.source()) {
      override fun read(sink: Buffer, byteCount: Long) = super.read(sink, byteCount).also { watch?.hear() }
    }
    return response.newBuilder().body(noticed.buffer().asResponseBody(body.contentType(), body.contentLength())).build()
  }

  private fun leaveAll() {
    // The pool only gives up lines that rest. `toList` breaks off where the last one has just been cleared away.
    synchronized(used) { used.filterIsInstance<RealConnection>() }.forEach { line ->
      synchronized(line) { line.noNewExchanges = true }
    }
    pool.evictAll()
  }

  private inner class Watch : EventListener() {
    private var waitsSince: TimeMark? = null

    fun hear() {
      waitsSince = time.markNow()
    }

    override fun proxySelectStart(call: Call, url: HttpUrl) = hear()

    override fun requestHeadersStart(call: Call) = hear()

    override fun responseHeadersEnd(call: Call, response: Response) = hear()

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
      val inVain = waitsSince?.run { elapsedNow() >= PATIENCE } == true
      if (inVain || !call.isCanceled()) leaveAll()
    }
  }

  private companion object {
    /** The app's own limits for calls are 5 seconds and more; what ends sooner, people have left. */
    val PATIENCE = 3.seconds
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
