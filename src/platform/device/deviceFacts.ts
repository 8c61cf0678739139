import * as Application from 'expo-application';
import * as Device from 'expo-device';
import { getIpAddressAsync } from 'expo-network';
import { Platform } from 'react-native';

/** The IP address that iPhones report without Wi-Fi, and Android phones without any network. */
const NO_ADDRESS = '0.0.0.0';

/** Facts about the phone. A value is `null` if the phone doesn't reveal it. */
export const deviceFacts = {
  type: Platform.OS as 'ios' | 'android' | 'unknown',
  platformVersion: String(Platform.Version),
  name: Device.deviceName,
  brand: Device.brand,
  model: Device.modelName,
  osVersion: Device.osVersion,
  appVersion: Application.nativeApplicationVersion,

  /** An id of this phone, which stays the same at least while the app is installed. */
  uniqueId: async () =>
    Platform.OS === 'android' ? Application.getAndroidId() : await Application.getIosIdForVendorAsync(),

  androidId: () => (Platform.OS === 'android' ? Application.getAndroidId() : null),

  ipAddress: async () => {
    const address = await getIpAddressAsync();
    return address === NO_ADDRESS ? '' : address;
  },
};
