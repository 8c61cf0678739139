import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { MediaViewer } from '../layers/MediaViewer';
import { Pill } from './Badge';
import { FieldFrame, type FrameProps } from './FieldFrame';
import { UploadTile } from './UploadTile';

interface Props extends FrameProps {
  uris: string[];
  /** So many fit in. */
  most: number;
  /** Says how many are there, of how many. */
  counted?: boolean;
  /** Others are on their way. */
  working: boolean;
  placeholder?: string;
  /** Where a form asks for several such lists: which one it is, for those who hear the screen. */
  about?: string;
  /** Bear the mark "加密": they are only for those who check them. */
  isPrivate?: boolean;
  onAdd: () => void;
  onRemove: (index: number) => void;
  /** The first one is the cover: a press makes another one it. Left out, a press shows one large. */
  onCover?: (index: number) => void;
}

/** Several photographs of one thing, three in a row. */
export function PhotosField({
  uris,
  most,
  counted,
  working,
  placeholder = '上传',
  about,
  isPrivate,
  onAdd,
  onRemove,
  onCover,
  ...frame
}: Props) {
  const [shown, setShown] = useState<number>();
  const press = (index: number) => {
    if (!onCover) return setShown(index);
    if (index > 0) onCover(index);
  };
  return (
    <FieldFrame {...frame}>
      <View style={styles.tiles}>
        {uris.map((uri, index) => (
          // oxlint-disable-next-line react/no-array-index-key -- the same picture may stand there twice
          <View key={`${uri} ${index}`} style={styles.place}>
            <UploadTile
              label={`第 ${index + 1} 张图片${onCover ? (index === 0 ? '，封面' : '，设为封面') : ''}`}
              about={about}
              uri={uri}
              stamp={isPrivate ? '加密' : undefined}
              style={styles.tile}
              onPress={() => press(index)}
              onRemove={() => onRemove(index)}
            />
            {onCover && index === 0 && (
              <View pointerEvents="none" style={styles.cover}>
                <Pill small label="封面" />
              </View>
            )}
          </View>
        ))}
        {uris.length < most && (
          <View style={styles.place}>
            <UploadTile
              label={placeholder}
              about={about}
              note={counted ? `${uris.length}/${most}` : undefined}
              working={working}
              isWrong={Boolean(frame.mark)}
              style={styles.tile}
              onPress={onAdd}
            />
          </View>
        )}
      </View>
      <MediaViewer
        visible={shown !== undefined}
        media={uris.map((uri) => ({ uri }))}
        first={shown}
        onClose={() => setShown(undefined)}
      />
    </FieldFrame>
  );
}

/** Half of what lies between two tiles. */
const AROUND = 5;

const styles = StyleSheet.create({
  tiles: { flexDirection: 'row', flexWrap: 'wrap', margin: -AROUND },
  place: { width: '33.33%', maxWidth: 130, aspectRatio: 1, padding: AROUND },
  tile: { width: '100%', height: '100%' },
  cover: { position: 'absolute', left: AROUND + 6, bottom: AROUND + 6 },
});
