package expo.modules.httpclient

import java.io.IOException
import java.util.concurrent.CompletableFuture
import java.util.concurrent.TimeUnit.SECONDS
import kotlin.time.Duration.Companion.minutes
import kotlin.time.TestTimeSource
import okhttp3.Call
import okhttp3.Callback
import okhttp3.OkHttpClient
import okhttp3.Protocol
import okhttp3.Request
import okhttp3.RequestBody.Companion.toRequestBody
import okhttp3.Response
import org.junit.After
import org.junit.Assert.assertEquals
import org.junit.Test

/** Tests HTTP/2, where several requests share one connection. */
class SharedLinesTest {
  private val server = Http2Server()
  private val time = TestTimeSource()
  private val client =
    OkHttpClient.Builder().withRules(Lines(time)).protocols(listOf(Protocol.H2_PRIOR_KNOWLEDGE)).build()

  @After
  fun close() = server.close()

  @Test
  fun `sends a request again if the server has refused it without reading it`() {
    assertEquals("200", Sent().outcome())
    server.refusesNext = true
    assertEquals("200", Sent().outcome())
    assertEquals(listOf(1, 1, 1), linesOf(3))
  }

  @Test
  fun `after a request without a response, sends the next one over a new connection`() {
    assertEquals("200", Sent("localhost").outcome())
    assertEquals("200", Sent().outcome())
    server.isSilent = true
    val picture = Sent("localhost")
    assertEquals(listOf(1, 2, 1), linesOf(3))
    val upload = Sent()
    val lost = Sent()
    assertEquals(listOf(2, 2), linesOf(2))

    server.isSilent = false
    time += 1.minutes
    lost.call.cancel()
    assertEquals("no answer", lost.outcome())
    assertEquals("200", Sent().outcome())
    assertEquals("200", Sent("localhost").outcome())
    assertEquals(listOf(3, 4), linesOf(2))
    server.answerWaiting()
    assertEquals("200", upload.outcome())
    assertEquals("200", picture.outcome())
  }

  @Test
  fun `requests without a response don't block the next one`() {
    server.isSilent = true
    repeat(10) { Sent() }
    assertEquals(10, linesOf(10).filterNotNull().size)
    server.isSilent = false
    assertEquals("200", Sent().outcome())
  }

  @Test
  fun `keeps the connection after the download of a picture was cancelled`() {
    server.isSilent = true
    val new = Sent()
    assertEquals(listOf(1), linesOf(1))
    new.call.cancel()
    assertEquals("no answer", new.outcome())
    server.isSilent = false

    server.endsAnswers = false
    val slow = Sent()
    slow.begun.get(5, SECONDS)
    time += 1.minutes
    server.sendPiece()
    slow.heard.get(5, SECONDS)
    slow.call.cancel()
    assertEquals("no answer", slow.outcome())
    server.endsAnswers = true
    assertEquals("200", Sent().outcome())
    assertEquals(listOf(1, 1), linesOf(2))
  }

  @Test
  fun `opens a new connection if the old one fails in the middle of a response`() {
    server.endsAnswers = false
    val lost = Sent()
    lost.begun.get(5, SECONDS)
    time += 1.minutes
    lost.call.cancel()
    assertEquals("no answer", lost.outcome())
    server.endsAnswers = true
    assertEquals("200", Sent().outcome())
    assertEquals(listOf(1, 2), linesOf(2))
  }

  private fun linesOf(calls: Int) = List(calls) { server.heard.poll(5, SECONDS) }

  private inner class Sent(host: String = "127.0.0.1") : Callback {
    private val answer = CompletableFuture<String>()
    private val request = Request.Builder().url("http://$host:${server.port}/").post("{}".toRequestBody()).build()
    val call = client.newCall(request)
    val begun = CompletableFuture<Unit>()
    /** Completes when the first part of the response has arrived. */
    val heard = CompletableFuture<Unit>()

    init {
      call.enqueue(this)
    }

    fun outcome(): String = answer.get(5, SECONDS)

    override fun onFailure(call: Call, e: IOException) {
      answer.complete("no answer")
    }

    override fun onResponse(call: Call, response: Response) {
      begun.complete(Unit)
      val end = runCatching {
        response.use {
          if (it.body!!.source().request(1)) heard.complete(Unit)
          it.body!!.bytes()
        }
      }
      answer.complete(if (end.isSuccess) response.code.toString() else "no answer")
    }
  }
}
