import { getLianlianIpayDeviceInfo } from './lianlianDevice';

jest.mock('expo-network', () => ({ getIpAddressAsync: async () => '0.0.0.0' }));

test('the payment provider gets an address that it takes, also from a phone without Wi-Fi', async () => {
  expect(await getLianlianIpayDeviceInfo()).toMatchObject({ device_ip: '192.168.1.1' });
});
