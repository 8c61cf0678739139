const { withPodfileProperties } = require('expo/config-plugins');

/**
 * expo-gaode-map installs the newest AMapLocation, which lacks functions that it calls. These are the last versions
 * that work. Try newer ones whenever expo-gaode-map is updated.
 */
const PODS = [
  { name: 'AMapLocation', version: '2.11.1' },
  { name: 'AMapFoundation', version: '1.8.7' },
];

module.exports = (config) =>
  withPodfileProperties(config, (ios) => {
    // Autolinking expects a JSON string here, and ignores any other value.
    ios.modResults['apple.extraPods'] = JSON.stringify(PODS);
    return ios;
  });
