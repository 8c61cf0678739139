import * as Application from 'expo-application';
import * as Device from 'expo-device';
import { getIpAddressAsync } from 'expo-network';
import { Platform } from 'react-native';

/** What iPhones tell without Wi-Fi, and other phones without any network. */
const NO_ADDRESS = '0.0.0.0';

/** What the phone tells about itself; null where it keeps silent. */
export const deviceFacts = {
  type: Platform.OS as 'ios' | 'android' | 'unknown',
  platformVersion: String(Platform.Version),
  name: Device.deviceName,
  brand: Device.brand,
  model: Device.modelName,
  osVersion: Device.osVersion,
  appVersion: Application.nativeApplicationVersion,

  /** Stays the same while the app is installed. */
  uniqueId: async () =>
    Platform.OS === 'android' ? Application.getAndroidId() : await Application.getIosIdForVendorAsync(),

  androidId: () => (Platform.OS === 'android' ? Application.getAndroidId() : null),

  ipAddress: async () => {
    const address = await getIpAddressAsync();
    return address === NO_ADDRESS ? '' : address;
  },
};
