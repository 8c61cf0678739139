/*
 * Checks that the all-zero address reported without Wi-Fi is replaced by the default one.
 */
import { getLianlianIpayDeviceInfo } from './lianlianDevice';

jest.mock('expo-network', () => ({ getIpAddressAsync: async () => '0.0.0.0' }));

test('without Wi-Fi, sends the payment provider a valid IP address', async () => {
  expect(await getLianlianIpayDeviceInfo()).toMatchObject({ device_ip: '192.168.1.1' });
});
