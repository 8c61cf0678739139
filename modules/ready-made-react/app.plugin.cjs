const { CodeGenerator, withPodfile } = require('expo/config-plugins');

const STOP_WITHOUT_READY_MADE_REACT = `\
  if Expo::PrecompiledModules.enabled? &&
      (ReactNativeCoreUtils.build_rncore_from_source() || ReactNativeDependenciesUtils.build_react_native_deps_from_source())
    raise 'The ready-made React Native did not answer, and without it the app would end at its start. Look at the network, and run pod install in ios/ once more.'
  end`;

/**
 * Stops the build if the prebuilt React Native couldn't be downloaded. CocoaPods would silently build it from source,
 * but Expo's prebuilt modules load the prebuilt one all the same, and the app would crash at its start.
 */
module.exports = (config) =>
  withPodfile(config, (ios) => {
    ios.modResults.contents = CodeGenerator.mergeContents({
      src: ios.modResults.contents,
      newSrc: STOP_WITHOUT_READY_MADE_REACT,
      tag: 'ready-made-react',
      anchor: /^ {2}post_install do/,
      offset: 0,
      comment: '#',
    }).contents;
    return ios;
  });
