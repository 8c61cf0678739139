package expo.modules.codereader

import android.net.Uri
import com.google.mlkit.vision.barcode.BarcodeScannerOptions
import com.google.mlkit.vision.barcode.BarcodeScanning
import com.google.mlkit.vision.barcode.common.Barcode
import com.google.mlkit.vision.common.InputImage
import expo.modules.kotlin.Promise
import expo.modules.kotlin.exception.Exceptions
import expo.modules.kotlin.exception.toCodedException
import expo.modules.kotlin.modules.Module
import expo.modules.kotlin.modules.ModuleDefinition

/** Reads the codes in an image. expo-camera can only do this on phones with Google Play. */
class CodeReaderModule : Module() {
  override fun definition() = ModuleDefinition {
    Name("CodeReader")

    AsyncFunction("readCodes") { picture: String, promise: Promise ->
      val context = appContext.reactContext ?: throw Exceptions.ReactContextLost()
      val image = InputImage.fromFilePath(context, Uri.parse(picture))
      val reader = BarcodeScanning.getClient(CODES)
      reader.process(image)
        .addOnSuccessListener { codes -> promise.resolve(codes.mapNotNull { it.rawValue }) }
        .addOnFailureListener { promise.reject(it.toCodedException()) }
        .addOnCompleteListener { reader.close() }
    }
  }

  private companion object {
    /** The same formats as for the camera: see src/platform/media/codeScanner.tsx. */
    val CODES = BarcodeScannerOptions.Builder()
      .setBarcodeFormats(
        Barcode.FORMAT_QR_CODE,
        Barcode.FORMAT_EAN_13,
        Barcode.FORMAT_EAN_8,
        Barcode.FORMAT_CODE_128,
        Barcode.FORMAT_CODE_39,
        Barcode.FORMAT_CODE_93,
        Barcode.FORMAT_CODABAR,
        Barcode.FORMAT_UPC_A,
        Barcode.FORMAT_UPC_E,
      )
      .build()
  }
}
