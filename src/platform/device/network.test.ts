import { onNetworkBack } from './network';

/** As an iPhone's has been: it goes deaf for good with its last listener. */
const mockPhone = { hears: new Set<(state: object) => void>(), isDeaf: false };

jest.mock('expo-network', () => ({
  getNetworkStateAsync: async () => ({ isConnected: true }),
  addNetworkStateListener: (listener: (state: object) => void) => {
    mockPhone.hears.add(listener);
    return {
      remove: () => {
        mockPhone.hears.delete(listener);
        mockPhone.isDeaf ||= mockPhone.hears.size === 0;
      },
    };
  },
}));

const tell = (isConnected: boolean, type?: string) => {
  if (!mockPhone.isDeaf) for (const hear of mockPhone.hears) hear({ isConnected, type });
};

test('the line is heard to come back, however often somebody has waited for it', () => {
  const onBack = jest.fn();
  for (const times of [1, 2, 3]) {
    const stop = onNetworkBack(onBack);
    tell(false);
    tell(true);
    tell(true);
    stop();
    expect(onBack).toHaveBeenCalledTimes(times);
  }
});

test('whoever leaves their Wi-Fi has another line, without having been cut off', () => {
  const onBack = jest.fn();
  const stop = onNetworkBack(onBack);
  for (const type of ['WIFI', 'WIFI', 'CELLULAR', 'CELLULAR']) tell(true, type);
  stop();
  expect(onBack).toHaveBeenCalledTimes(1);
});
