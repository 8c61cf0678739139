import { StyleSheet } from 'react-native';

import { FieldFrame, type FrameProps } from './FieldFrame';
import { UploadTile } from './UploadTile';

interface Props extends FrameProps {
  /** The address of the photograph; empty while there is none. */
  uri: string;
  /** It is being sent or read. */
  working: boolean;
  placeholder?: string;
  /** Bears the mark "加密": the photograph shows who somebody is. */
  isPrivate?: boolean;
  onPress: () => void;
  onRemove: () => void;
}

/** One document that a form asks for, as a photograph. The form’s `uploads` bring it. */
export const DocumentField = ({
  uri,
  working,
  placeholder = '点击上传',
  isPrivate,
  onPress,
  onRemove,
  ...frame
}: Props) => (
  <FieldFrame {...frame}>
    <UploadTile
      label={uri ? frame.label : placeholder}
      about={uri ? undefined : frame.label}
      uri={uri || undefined}
      working={working}
      isWrong={Boolean(frame.mark)}
      stamp={isPrivate ? '加密' : undefined}
      style={styles.tile}
      onPress={onPress}
      onRemove={onRemove}
    />
  </FieldFrame>
);

const styles = StyleSheet.create({ tile: { width: 200, maxWidth: '100%', height: 126 } });
