package expo.modules.apkinstaller

import android.content.Context
import android.content.Intent
import android.content.pm.PackageInfo
import android.content.pm.PackageManager
import androidx.core.content.FileProvider
import expo.modules.kotlin.exception.Exceptions
import expo.modules.kotlin.modules.Module
import expo.modules.kotlin.modules.ModuleDefinition
import java.io.File

/** Hands a downloaded update of this app to the phone's package installer. */
class ApkInstallerModule : Module() {
  private val context: Context
    get() = appContext.reactContext ?: throw Exceptions.ReactContextLost()

  override fun definition() = ModuleDefinition {
    Name("ApkInstaller")

    // False when the file is no update of this app; it is deleted then.
    AsyncFunction("installApk") { path: String ->
      val file = File(path)
      if (isUpdateOfThisApp(file)) {
        openInstaller(file)
        true
      } else {
        file.delete()
        false
      }
    }
  }

  // GET_SIGNATURES gives the oldest certificate of a line that was renewed, for the app and the file alike,
  // and unlike its successor it works for files on every version of Android.
  @Suppress("DEPRECATION")
  private fun isUpdateOfThisApp(file: File): Boolean {
    val packages = context.packageManager
    val update = packages.getPackageArchiveInfo(file.path, PackageManager.GET_SIGNATURES) ?: return false
    val installed = packages.getPackageInfo(context.packageName, PackageManager.GET_SIGNATURES)
    val certificates = certificatesOf(update)
    return update.packageName == installed.packageName &&
      certificates.isNotEmpty() &&
      certificates == certificatesOf(installed)
  }

  @Suppress("DEPRECATION")
  private fun certificatesOf(info: PackageInfo) = info.signatures.orEmpty().toSet()

  private fun openInstaller(file: File) {
    // The provider of expo-file-system shares the caches directory, where the download lies.
    val address = FileProvider.getUriForFile(context, "${context.packageName}.FileSystemFileProvider", file)
    context.startActivity(
      Intent(Intent.ACTION_VIEW)
        .setDataAndType(address, "application/vnd.android.package-archive")
        .addFlags(Intent.FLAG_ACTIVITY_NEW_TASK or Intent.FLAG_GRANT_READ_URI_PERMISSION)
    )
  }
}
