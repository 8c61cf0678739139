const { withInfoPlist } = require('expo/config-plugins');

/**
 * Whether a server address in the environment has no HTTPS, as for a test server on a computer nearby. The real servers
 * have HTTPS.
 */
const isForComputerNearby = () =>
  Object.entries(process.env).some(([name, value]) => name.startsWith('EXPO_PUBLIC_') && value.startsWith('http://'));

/**
 * Sets the text with which iOS asks the user for access to the local network. Without their consent, the app can't
 * reach a test server there.
 */
module.exports = (config) =>
  withInfoPlist(config, (ios) => {
    if (isForComputerNearby()) ios.modResults.NSLocalNetworkUsageDescription = '用于连接同一网络中的测试电脑';
    else delete ios.modResults.NSLocalNetworkUsageDescription;
    return ios;
  });
