package expo.modules.httpclient

import java.io.IOException
import java.net.InetAddress
import java.net.ServerSocket
import java.net.Socket
import java.util.concurrent.ConcurrentLinkedQueue
import java.util.concurrent.Semaphore
import kotlin.concurrent.thread
import okhttp3.OkHttpClient
import okhttp3.Request
import okhttp3.RequestBody.Companion.toRequestBody
import org.junit.After
import org.junit.Assert.assertEquals
import org.junit.Test

/** Run this test with `./gradlew :http-client:testDebugUnitTest` in the Android project. */
class SentOnceTest {
  private val heard = ConcurrentLinkedQueue<String>()
  private val answers = ConcurrentLinkedQueue<String>()
  private val left = Semaphore(0)
  private val server = ServerSocket(0, 50, InetAddress.getByName("127.0.0.1"))

  init {
    thread(isDaemon = true) {
      while (!server.isClosed) {
        val line = runCatching { server.accept() }.getOrNull() ?: break
        thread(isDaemon = true) { runCatching { serve(line) } }
      }
    }
  }

  @After
  fun close() = server.close()

  @Test
  fun `never sends a POST, PUT or DELETE request again if the response is lost`() {
    for (answer in listOf(BREAK, "408 Request Timeout", "503 Service Unavailable\r\nRetry-After: 0")) {
      for (method in listOf("POST", "PUT", "DELETE")) {
        assertEquals(answer, "no answer" to listOf("$method /call"), outcome(method, answer, OK))
      }
    }
  }

  @Test
  fun `sends a GET request again if the response is lost`() =
    assertEquals("200" to listOf("GET /call", "GET /call"), outcome("GET", BREAK, OK))

  @Test
  fun `doesn't send a POST request again if it fails after a redirect`() {
    for (status in listOf("307 Temporary Redirect", "308 Permanent Redirect")) {
      val redirect = "$status\r\nLocation: /there"
      assertEquals("200" to listOf("POST /call", "POST /there"), outcome("POST", redirect, OK))
      assertEquals("no answer" to listOf("POST /call", "POST /there"), outcome("POST", redirect, BREAK, OK))
    }
  }

  @Test
  fun `uses a new connection if the server has closed the old one`() =
    assertEquals("200" to listOf("POST /call"), outcome("POST", OK, first = LEAVE))

  /** Sends a request. Returns the result that the app sees, and the requests that the server has received. */
  private fun outcome(method: String, vararg script: String, first: String = OK): Pair<String, List<String>> {
    val client = OkHttpClient.Builder().withRules(Lines()).build()
    fun ask(path: String, method: String) = try {
      val body = if (method == "GET") null else "{}".toRequestBody()
      val request = Request.Builder().url("http://127.0.0.1:${server.localPort}$path").method(method, body).build()
      client.newCall(request).execute().use { it.code.toString() }
    } catch (error: IOException) {
      "no answer"
    }

    // OkHttp only replaces a connection that has worked before, so send a first request.
    answers.clear()
    answers += first
    ask("/first", "GET")
    if (first == LEAVE) left.acquire()
    heard.clear()
    answers += script
    return ask("/call", method) to heard.toList()
  }

  private fun serve(line: Socket) {
    val input = line.getInputStream().bufferedReader()
    while (true) {
      val request = input.readLine() ?: return
      val headers = generateSequence { input.readLine()?.ifEmpty { null } }.toList()
      val length = headers.firstNotNullOfOrNull { it.substringAfter("Content-Length: ", "").toIntOrNull() } ?: 0
      repeat(length) { input.read() }
      heard += request.substringBefore(" HTTP")
      val answer = answers.poll() ?: OK
      if (answer == BREAK) return line.close()
      line.getOutputStream().write("HTTP/1.1 $answer\r\nContent-Length: 0\r\n\r\n".toByteArray())
      if (answer == LEAVE) return line.close().also { left.release() }
    }
  }

  private companion object {
    const val OK = "200 OK"
    const val BREAK = ""
    const val LEAVE = "200 OK, and goodbye"
  }
}
