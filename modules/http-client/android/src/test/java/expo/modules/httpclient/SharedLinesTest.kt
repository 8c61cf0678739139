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
  private val platform = Http2Platform()
  private val time = TestTimeSource()
  private val client =
    OkHttpClient.Builder().withRules(Lines(time)).protocols(listOf(Protocol.H2_PRIOR_KNOWLEDGE)).build()

  @After
  fun close() = platform.close()

  @Test
  fun `what the platform has refused unread is sent again`() {
    assertEquals("200", Sent().outcome())
    platform.refusesNext = true
    assertEquals("200", Sent().outcome())
    assertEquals(listOf(1, 1, 1), linesOf(3))
  }

  @Test
  fun `after a dead spot one call fails, and the next have new lines, while what still runs goes on`() {
    assertEquals("200", Sent("localhost").outcome())
    assertEquals("200", Sent().outcome())
    platform.isSilent = true
    val picture = Sent("localhost")
    assertEquals(listOf(1, 2, 1), linesOf(3))
    val upload = Sent()
    val lost = Sent()
    assertEquals(listOf(2, 2), linesOf(2))

    platform.isSilent = false
    time += 1.minutes
    lost.call.cancel()
    assertEquals("no answer", lost.outcome())
    assertEquals("200", Sent().outcome())
    assertEquals("200", Sent("localhost").outcome())
    assertEquals(listOf(3, 4), linesOf(2))
    platform.answerWaiting()
    assertEquals("200", upload.outcome())
    assertEquals("200", picture.outcome())
  }

  @Test
  fun `what hangs after a dead spot keeps no others waiting`() {
    platform.isSilent = true
    repeat(10) { Sent() }
    assertEquals(10, linesOf(10).filterNotNull().size)
    platform.isSilent = false
    assertEquals("200", Sent().outcome())
  }

  @Test
  fun `a picture that people scroll past leaves its line to the next`() {
    platform.isSilent = true
    val new = Sent()
    assertEquals(listOf(1), linesOf(1))
    new.call.cancel()
    assertEquals("no answer", new.outcome())
    platform.isSilent = false

    platform.endsAnswers = false
    val slow = Sent()
    slow.begun.get(5, SECONDS)
    time += 1.minutes
    platform.sendPiece()
    slow.heard.get(5, SECONDS)
    slow.call.cancel()
    assertEquals("no answer", slow.outcome())
    platform.endsAnswers = true
    assertEquals("200", Sent().outcome())
    assertEquals(listOf(1, 1), linesOf(2))
  }

  @Test
  fun `a line that dies within an answer is left`() {
    platform.endsAnswers = false
    val lost = Sent()
    lost.begun.get(5, SECONDS)
    time += 1.minutes
    lost.call.cancel()
    assertEquals("no answer", lost.outcome())
    platform.endsAnswers = true
    assertEquals("200", Sent().outcome())
    assertEquals(listOf(1, 2), linesOf(2))
  }

  private fun linesOf(calls: Int) = List(calls) { platform.heard.poll(5, SECONDS) }

  private inner class Sent(host: String = "127.0.0.1") : Callback {
    private val answer = CompletableFuture<String>()
    private val request = Request.Builder().url("http://$host:${platform.port}/").post("{}".toRequestBody()).build()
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
