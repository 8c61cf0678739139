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
 * Manages the connections of all HTTP clients, and replaces dead ones. When the phone has lost reception for a moment,
 * OkHttp would keep using its old connections, on which no response arrives any more. Here, after a request has failed,
 * the next ones get new connections.
 *
 * Requests that are still running may finish on their old connection, such as an upload over a weak network. OkHttp's own
 * check (`pingInterval`) would cancel them.
 */
class Lines(private val time: TimeSource = TimeSource.Monotonic) : EventListener.Factory, Interceptor {
  /** As many idle connections as the separate clients for requests, images and WebSockets would keep together. */
  val pool = ConnectionPool(15, 5, MINUTES)
  private val used = Collections.synchronizedSet(Collections.newSetFromMap(WeakHashMap<Connection, Boolean>()))

  private val watches = Collections.synchronizedMap(WeakHashMap<Call, Watch>())

  override fun create(call: Call): EventListener = Watch().also { watches[call] = it }

  /** Records when each part of a response arrives: a connection with a slow response isn't dead. */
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
    // `evictAll` only closes idle connections, so mark the busy ones, too: they accept no new requests.
    // Don't use `toList` here: it fails if the last connection has just been garbage collected.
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
     * Closes a connection that the server has already closed, so that OkHttp takes another one. OkHttp doesn't check
     * connections that were used a few seconds ago. The request would fail, and `SentOnce` could only report that no
     * response has arrived.
     */
    override fun connectionAcquired(call: Call, connection: Connection) {
      val isNew = used.add(connection)
      if (isNew || call.request().method == "GET" || connection.protocol() != Protocol.HTTP_1_1) return
      if (connection.socket().isLeft()) connection.socket().close()
    }

    override fun callFailed(call: Call, ioe: IOException) {
      // A cancelled request proves nothing about its connection, for example if the user has scrolled past an image.
      // But if it had waited for a long time, the connection may be dead.
      val inVain = waitsSince?.run { elapsedNow() >= PATIENCE } == true
      if (inVain || !call.isCanceled()) leaveAll()
    }
  }

  private companion object {
    /** The app's own timeouts are at least 5 seconds. A request that is cancelled earlier was cancelled by the user. */
    val PATIENCE = 3.seconds
  }
}

/** Whether the server has closed an idle connection. On an idle connection, nothing else can arrive. */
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
