const { withPodfileProperties } = require('expo/config-plugins');

/**
 * expo-gaode-map takes the newest AMapLocation, which no longer has what it calls. These are the last that fit it.
 * To be tried again with each newer expo-gaode-map.
 */
const PODS = [
  { name: 'AMapLocation', version: '2.11.1' },
  { name: 'AMapFoundation', version: '1.8.7' },
];

module.exports = (config) =>
  withPodfileProperties(config, (ios) => {
    // Autolinking reads this property as JSON inside a string, and passes over anything else.
    ios.modResults['apple.extraPods'] = JSON.stringify(PODS);
    return ios;
  });
