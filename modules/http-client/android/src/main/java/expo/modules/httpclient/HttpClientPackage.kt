package expo.modules.httpclient

import android.app.Application
import android.content.Context
import com.facebook.react.modules.network.OkHttpClientProvider
import expo.modules.core.interfaces.ApplicationLifecycleListener
import expo.modules.core.interfaces.Package

/**
 * Sets the rules for all that the app asks and sends, at its start, before React Native makes its first client.
 * Expo finds this class by the end of its file's name and by its import of `Package`.
 */
class HttpClientPackage : Package {
  override fun createApplicationLifecycleListeners(context: Context) = listOf(
    object : ApplicationLifecycleListener {
      override fun onCreate(application: Application) {
        val lines = Lines()
        // React Native takes its own cookie jar for granted, which its builder brings.
        OkHttpClientProvider.setOkHttpClientFactory {
          OkHttpClientProvider.createClientBuilder().withRules(lines).build()
        }
      }
    }
  )
}
