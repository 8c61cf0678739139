import { StyleSheet } from 'react-native';

import { FieldFrame, type FieldFrameProps } from './FieldFrame';
import { UploadTile } from './UploadTile';

interface Props extends FieldFrameProps {
  /** Empty until a photo has been chosen. */
  uri: string;
  /** Also true while the text in the photo is being recognised. */
  isUploading: boolean;
  placeholder?: string;
  /** Stamps the photo with "加密" (encrypted), because it shows personal data. */
  isPrivate?: boolean;
  onPress: () => void;
  onRemove: () => void;
}

/** Upload field for a single document, such as a business licence. */
export const DocumentField = ({
  uri,
  isUploading,
  placeholder = '点击上传',
  isPrivate,
  onPress,
  onRemove,
  ...frame
}: Props) => (
  <FieldFrame {...frame}>
    <UploadTile
      label={uri ? frame.label : placeholder}
      labelSuffix={uri ? undefined : frame.label}
      uri={uri || undefined}
      isUploading={isUploading}
      isInvalid={Boolean(frame.formError)}
      watermark={isPrivate ? '加密' : undefined}
      style={styles.tile}
      onPress={onPress}
      onRemove={onRemove}
    />
  </FieldFrame>
);

const styles = StyleSheet.create({ tile: { width: 200, maxWidth: '100%', height: 126 } });
