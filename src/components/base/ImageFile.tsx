import { Image } from 'expo-image';
import { StyleSheet, type ImageStyle } from 'react-native';

import { loadable } from '../../platform/storage/loadable';

export interface ImageFileProps {
  uri: string;
  /** How the picture fills its place when their shapes differ. */
  fit: 'cover' | 'contain';
  label?: string;
  /** The picture is there, so many points wide and high by itself. */
  onLoad: (size: { width: number; height: number }) => void;
  onError?: () => void;
  /** Only its colours, behind something else. */
  blurred?: boolean;
}

/** The file itself, as large as what it lies in; `Picture` gives it a place. */
export const ImageFile = ({ uri, fit, label, blurred, onLoad, onError }: ImageFileProps) => (
  <Image
    source={loadable(uri)}
    contentFit={fit}
    transition={160}
    blurRadius={blurred ? 24 : 0}
    recyclingKey={uri}
    accessibilityLabel={label}
    onLoad={({ source }) => onLoad(source)}
    onError={onError}
    style={StyleSheet.absoluteFill as ImageStyle}
  />
);
