import { StyleSheet, View } from 'react-native';

import { AppText } from '../base/AppText';
import { space } from '../tokens';
import { FieldLabel } from './FieldLabel';
import { UploadTile } from './UploadTile';

interface Props extends React.ComponentProps<typeof FieldLabel> {
  hint?: string;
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

/** One document that a form asks for, as a photograph. `useUploads` brings it. */
export const DocumentField = ({
  hint,
  uri,
  working,
  placeholder = '点击上传',
  isPrivate,
  onPress,
  onRemove,
  ...label
}: Props) => (
  <View style={styles.field}>
    <FieldLabel {...label} />
    {hint && (
      <AppText kind="small" color="textSoft">
        {hint}
      </AppText>
    )}
    <UploadTile
      label={uri ? label.label : placeholder}
      uri={uri || undefined}
      working={working}
      stamp={isPrivate ? '加密' : undefined}
      style={styles.tile}
      onPress={onPress}
      onRemove={onRemove}
    />
  </View>
);

const styles = StyleSheet.create({
  field: { gap: space.s },
  tile: { width: 200, maxWidth: '100%', height: 126 },
});
