package expo.modules.httpclient

import java.io.DataInputStream
import java.io.DataOutputStream
import java.net.InetAddress
import java.net.ServerSocket
import java.net.Socket
import java.util.concurrent.ConcurrentLinkedQueue
import java.util.concurrent.LinkedBlockingQueue
import kotlin.concurrent.thread

/** A minimal HTTP/2 server. It answers requests with status 200, refuses them, or doesn't answer at all. */
class Http2Server {
  /** For each request, the number of the connection on which it arrived, starting at 1. */
  val heard = LinkedBlockingQueue<Int>()
  @Volatile var refusesNext = false
  @Volatile var isSilent = false
  @Volatile var endsAnswers = true
  /** Sends a part of the last response, if `endsAnswers` is false and the response is still open. */
  @Volatile var sendPiece = {}
    private set

  private val server = ServerSocket(0, 50, InetAddress.getByName("127.0.0.1"))
  private val waiting = ConcurrentLinkedQueue<() -> Unit>()
  val port = server.localPort

  init {
    thread(isDaemon = true) {
      runCatching {
        for (line in 1..Int.MAX_VALUE) {
          val socket = server.accept()
          thread(isDaemon = true) { runCatching { serve(socket, line) } }
        }
      }
    }
  }

  fun close() = server.close()

  fun answerWaiting() = generateSequence { waiting.poll() }.forEach { it() }

  private fun serve(socket: Socket, line: Int) {
    val input = DataInputStream(socket.getInputStream())
    val output = DataOutputStream(socket.getOutputStream())
    fun send(type: Int, flags: Int, stream: Int, vararg content: Int) = synchronized(output) {
      output.writeInt(content.size shl 8 or type)
      output.writeByte(flags)
      output.writeInt(stream)
      content.forEach(output::writeByte)
      output.flush()
    }

    input.skipBytes("PRI * HTTP/2.0\r\n\r\nSM\r\n\r\n".length)
    send(SETTINGS, 0, 0)
    while (true) {
      val head = input.readInt()
      val flags = input.readUnsignedByte()
      val stream = input.readInt()
      input.readFully(ByteArray(head ushr 8))
      val type = head and 0xff
      if (type == SETTINGS && flags and ACK == 0) send(SETTINGS, ACK, 0)
      if (type != DATA || flags and END_STREAM == 0) continue
      heard += line
      val end = if (endsAnswers) END_STREAM else 0
      sendPiece = { send(DATA, 0, stream, 1) }
      val answer = { send(HEADERS, END_HEADERS or end, stream, STATUS_200) }
      when {
        refusesNext -> send(RST_STREAM, 0, stream, 0, 0, 0, REFUSED_STREAM).also { refusesNext = false }
        isSilent -> waiting += answer
        else -> answer()
      }
    }
  }

  private companion object {
    const val DATA = 0
    const val HEADERS = 1
    const val RST_STREAM = 3
    const val SETTINGS = 4
    const val ACK = 1
    const val END_STREAM = 1
    const val END_HEADERS = 4
    const val REFUSED_STREAM = 7
    const val STATUS_200 = 0x88
  }
}
