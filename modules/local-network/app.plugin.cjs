const { withInfoPlist } = require('expo/config-plugins');

/** Whether the app is to talk to a computer nearby, as in the first hour on a phone: the platform itself has HTTPS. */
const isForComputerNearby = () =>
  Object.entries(process.env).some(([name, value]) => name.startsWith('EXPO_PUBLIC_') && value.startsWith('http://'));

/** iOS lets an app reach other devices in its network only once people have agreed to these words. */
module.exports = (config) =>
  withInfoPlist(config, (ios) => {
    if (isForComputerNearby()) ios.modResults.NSLocalNetworkUsageDescription = '用于连接同一网络中的测试电脑';
    else delete ios.modResults.NSLocalNetworkUsageDescription;
    return ios;
  });
