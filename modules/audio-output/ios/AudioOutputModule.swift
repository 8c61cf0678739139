import AVFoundation
import ExpoModulesCore

private let speaker = "Speaker"

/// Tells where the phone's sound can come out, and sends it there.
public class AudioOutputModule: Module {
  private static let deviceGone = Exception(
    name: "AudioOutput", description: "未找到该播放设备，请确认它已连接", code: "DEVICE_GONE")

  private let session = AVAudioSession.sharedInstance()

  public func definition() -> ModuleDefinition {
    Name("RNSwitchAudioOutput")

    AsyncFunction("getAudioDevices") { () -> [String] in
      try self.prepare()
      return [speaker] + self.ports().map { $0.portName }
    }

    AsyncFunction("setAudioDevice") { (name: String) in
      try self.prepare()
      if name == speaker {
        try self.session.overrideOutputAudioPort(.speaker)
        return
      }
      guard let port = self.ports().first(where: { $0.portName == name || kind(of: $0) == name }) else {
        throw Self.deviceGone
      }
      try self.session.overrideOutputAudioPort(.none)
      try self.session.setPreferredInput(port)
    }
  }

  /// iOS lets an app choose among devices only while it may also record with them.
  private func prepare() throws {
    try session.setCategory(.playAndRecord, options: [.allowBluetooth, .allowBluetoothA2DP, .mixWithOthers])
    try session.setActive(true)
  }

  private func ports() -> [AVAudioSessionPortDescription] {
    (session.availableInputs ?? []).filter { kind(of: $0) != nil }
  }
}

private func kind(of port: AVAudioSessionPortDescription) -> String? {
  switch port.portType {
  case .bluetoothHFP, .bluetoothLE: return "Bluetooth"
  case .headsetMic, .usbAudio: return "Headset"
  default: return nil
  }
}
