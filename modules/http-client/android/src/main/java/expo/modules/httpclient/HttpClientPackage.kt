package expo.modules.httpclient

import android.app.Application
import android.content.Context
import com.facebook.react.modules.network.OkHttpClientProvider
import expo.modules.core.interfaces.ApplicationLifecycleListener
import expo.modules.core.interfaces.Package
import java.util.concurrent.TimeUnit.MINUTES
import okhttp3.ConnectionPool

/**
 * Sets the rules for all that the app asks and sends, at its start, before React Native makes its first client.
 * Expo finds this class by the end of its file's name and by its import of `Package`.
 */
class HttpClientPackage : Package {
  override fun createApplicationLifecycleListeners(context: Context) = listOf(
    object : ApplicationLifecycleListener {
      override fun onCreate(application: Application) {
        // As many as the clients for calls, pictures and sockets would keep by themselves.
        val lines = ConnectionPool(15, 5, MINUTES)
        // React Native takes its own cookie jar for granted, which its builder brings.
        OkHttpClientProvider.setOkHttpClientFactory {
          OkHttpClientProvider.createClientBuilder().withRules(lines).build()
        }
      }
    }
  )
}
