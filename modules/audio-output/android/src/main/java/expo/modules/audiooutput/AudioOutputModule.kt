package expo.modules.audiooutput

import android.content.Context
import android.media.AudioDeviceInfo
import android.media.AudioManager
import android.os.Build
import expo.modules.kotlin.exception.CodedException
import expo.modules.kotlin.exception.Exceptions
import expo.modules.kotlin.modules.Module
import expo.modules.kotlin.modules.ModuleDefinition

private const val SPEAKER = "Speaker"
private const val BLUETOOTH = "Bluetooth"
private const val HEADSET = "Headset"

/** Tells where the phone's sound can come out, and sends it there. */
class AudioOutputModule : Module() {
  private val audio: AudioManager
    get() {
      val context = appContext.reactContext ?: throw Exceptions.ReactContextLost()
      return context.getSystemService(Context.AUDIO_SERVICE) as AudioManager
    }

  override fun definition() = ModuleDefinition {
    Name("RNSwitchAudioOutput")

    AsyncFunction("getAudioDevices") {
      outputs().mapNotNull(::nameOf).distinct()
    }

    AsyncFunction("setAudioDevice") { name: String ->
      val device = outputs().firstOrNull { nameOf(it) == name || kindOf(it) == name } ?: throw DeviceGone()
      if (!switchTo(device)) throw DeviceGone()
    }
  }

  private fun outputs(): List<AudioDeviceInfo> =
    if (Build.VERSION.SDK_INT >= Build.VERSION_CODES.S) audio.availableCommunicationDevices
    else audio.getDevices(AudioManager.GET_DEVICES_OUTPUTS).toList()

  @Suppress("DEPRECATION")
  private fun switchTo(device: AudioDeviceInfo): Boolean {
    if (Build.VERSION.SDK_INT >= Build.VERSION_CODES.S) return audio.setCommunicationDevice(device)
    val kind = kindOf(device)
    if (kind == BLUETOOTH) audio.startBluetoothSco() else audio.stopBluetoothSco()
    audio.isBluetoothScoOn = kind == BLUETOOTH
    audio.isSpeakerphoneOn = kind == SPEAKER
    return true
  }

  /** People know a Bluetooth device by the name that it bears. */
  private fun nameOf(device: AudioDeviceInfo): String? {
    val kind = kindOf(device)
    return if (kind == BLUETOOTH) device.productName?.toString()?.ifBlank { null } ?: kind else kind
  }

  private fun kindOf(device: AudioDeviceInfo): String? = when (device.type) {
    AudioDeviceInfo.TYPE_BUILTIN_SPEAKER -> SPEAKER
    AudioDeviceInfo.TYPE_BLUETOOTH_SCO, AudioDeviceInfo.TYPE_BLE_HEADSET, AudioDeviceInfo.TYPE_BLE_SPEAKER -> BLUETOOTH
    AudioDeviceInfo.TYPE_WIRED_HEADSET, AudioDeviceInfo.TYPE_WIRED_HEADPHONES, AudioDeviceInfo.TYPE_USB_HEADSET -> HEADSET
    else -> null
  }
}

private class DeviceGone : CodedException("未找到该播放设备，请确认它已连接")
