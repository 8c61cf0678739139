package expo.modules.httpclient

import android.app.Application
import android.content.Context
import com.facebook.react.modules.network.OkHttpClientProvider
import expo.modules.core.interfaces.ApplicationLifecycleListener
import expo.modules.core.interfaces.Package

/**
 * Applies the app's HTTP rules to all requests. This happens when the app starts, before React Native creates its first
 * client. Expo finds this class because its file name ends with "Package", and because it imports `Package`.
 */
class HttpClientPackage : Package {
  override fun createApplicationLifecycleListeners(context: Context) = listOf(
    object : ApplicationLifecycleListener {
      override fun onCreate(application: Application) {
        val lines = Lines()
        // Start from React Native's own builder: it contains the cookie jar that React Native expects.
        OkHttpClientProvider.setOkHttpClientFactory {
          OkHttpClientProvider.createClientBuilder().withRules(lines).build()
        }
      }
    }
  )
}
