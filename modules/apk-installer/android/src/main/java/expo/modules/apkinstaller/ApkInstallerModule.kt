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

/** Opens the phone's package installer for a downloaded update of this app. */
class ApkInstallerModule : Module() {
  private val context: Context
    get() = appContext.reactContext ?: throw Exceptions.ReactContextLost()

  override fun definition() = ModuleDefinition {
    Name("ApkInstaller")

    // Returns false if the file isn't an update of this app with the same signature. The file is then deleted.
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

  // GET_SIGNATURES is deprecated, but unlike its successor, it works for files on every version of Android. If the
  // certificate was renewed, it returns the oldest one, both for the installed app and for the file.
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
    // The download is in the cache folder, which the file provider of expo-file-system shares.
    val address = FileProvider.getUriForFile(context, "${context.packageName}.FileSystemFileProvider", file)
    context.startActivity(
      Intent(Intent.ACTION_VIEW)
        .setDataAndType(address, "application/vnd.android.package-archive")
        .addFlags(Intent.FLAG_ACTIVITY_NEW_TASK or Intent.FLAG_GRANT_READ_URI_PERMISSION)
    )
  }
}
