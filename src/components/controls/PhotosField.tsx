import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { MediaViewer } from '../layers/MediaViewer';
import { Pill } from './Badge';
import { FieldFrame, type FieldFrameProps } from './FieldFrame';
import { UploadTile } from './UploadTile';

interface Props extends FieldFrameProps {
  uris: string[];
  maxPhotos: number;
  /** Shows the number of photos and the limit, such as "3/9". */
  showsCount?: boolean;
  isUploading: boolean;
  placeholder?: string;
  /** Screen readers read this after each label. Set it if a form has several photo lists. */
  labelSuffix?: string;
  /** Stamps the photos with "加密" (encrypted): only the people who review the form may see them. */
  isPrivate?: boolean;
  onAdd: () => void;
  onRemove: (index: number) => void;
  /**
   * Called when the user presses a photo to make it the cover, which is always the first photo. Without this callback,
   * a press shows the photo in full screen.
   */
  onChooseCover?: (index: number) => void;
}

/** Upload field for several photos, with three in a row. */
export function PhotosField({
  uris,
  maxPhotos,
  showsCount,
  isUploading,
  placeholder = '上传',
  labelSuffix,
  isPrivate,
  onAdd,
  onRemove,
  onChooseCover,
  ...frame
}: Props) {
  const [shown, setShown] = useState<number>();
  const press = (index: number) => {
    if (!onChooseCover) return setShown(index);
    if (index > 0) onChooseCover(index);
  };
  return (
    <FieldFrame {...frame}>
      <View style={styles.tiles}>
        {uris.map((uri, index) => (
          // oxlint-disable-next-line react/no-array-index-key -- the same picture may stand there twice
          <View key={`${uri} ${index}`} style={styles.place}>
            <UploadTile
              label={`第 ${index + 1} 张图片${onChooseCover ? (index === 0 ? '，封面' : '，设为封面') : ''}`}
              labelSuffix={labelSuffix}
              uri={uri}
              watermark={isPrivate ? '加密' : undefined}
              style={styles.tile}
              onPress={() => press(index)}
              onRemove={() => onRemove(index)}
            />
            {onChooseCover && index === 0 && (
              <View pointerEvents="none" style={styles.cover}>
                <Pill small label="封面" />
              </View>
            )}
          </View>
        ))}
        {uris.length < maxPhotos && (
          <View style={styles.place}>
            <UploadTile
              label={placeholder}
              labelSuffix={labelSuffix}
              note={showsCount ? `${uris.length}/${maxPhotos}` : undefined}
              isUploading={isUploading}
              isInvalid={Boolean(frame.formError)}
              style={styles.tile}
              onPress={onAdd}
            />
          </View>
        )}
      </View>
      <MediaViewer
        visible={shown !== undefined}
        media={uris.map((uri) => ({ uri }))}
        initialIndex={shown}
        onClose={() => setShown(undefined)}
      />
    </FieldFrame>
  );
}

const HALF_GAP = 5;

const styles = StyleSheet.create({
  tiles: { flexDirection: 'row', flexWrap: 'wrap', margin: -HALF_GAP },
  place: { width: '33.33%', maxWidth: 130, aspectRatio: 1, padding: HALF_GAP },
  tile: { width: '100%', height: '100%' },
  cover: { position: 'absolute', left: HALF_GAP + 6, bottom: HALF_GAP + 6 },
});
