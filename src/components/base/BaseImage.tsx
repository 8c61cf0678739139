import { Image } from 'expo-image';
import { StyleSheet, type ImageStyle } from 'react-native';

import { upgradeToHttps } from '../../platform/storage/upgradeToHttps';

export interface BaseImageProps {
  uri: string;
  /** `cover` fills the area and crops the image, `contain` shows the whole image. */
  fit: 'cover' | 'contain';
  label?: string;
  /** Called when the image has loaded, with its original size. */
  onLoad: (size: { width: number; height: number }) => void;
  onError?: () => void;
  /** Whether to blur the image, for example as the background of other content. */
  blurred?: boolean;
}

/** Loads an image and fills its parent with it. Use `Picture` in screens: it adds a placeholder and a fallback. */
export const BaseImage = ({ uri, fit, label, blurred, onLoad, onError }: BaseImageProps) => (
  <Image
    source={upgradeToHttps(uri)}
    contentFit={fit}
    transition={{ duration: 160, skipOnCacheHit: 'all' }}
    blurRadius={blurred ? 24 : 0}
    recyclingKey={uri}
    accessibilityLabel={label}
    onLoad={({ source }) => onLoad(source)}
    onError={onError}
    style={StyleSheet.absoluteFill as ImageStyle}
  />
);
