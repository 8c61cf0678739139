/*
 * Builds one list of labelled photos from the summary and the loaded details, and uses it for both
 * the strip and the full-screen viewer. A press stores the photo's index, which opens the viewer
 * at that photo; closing clears it. Until the details arrive, the list holds just the summary's
 * image or the default one.
 */
import { useState } from 'react';
import { ScrollView, StyleSheet } from 'react-native';

import { AppText } from '../../components/base/AppText';
import { Picture } from '../../components/base/Picture';
import { Touchable } from '../../components/base/Touchable';
import { MediaViewer } from '../../components/layers/MediaViewer';
import { Section } from '../../components/lists/ListRow';
import { radius, space } from '../../components/tokens';
import { useScreenSize } from '../../hooks/useScreenSize';
import { DEFAULT_SHOP_IMAGE, type ShopSummary } from '../../services/shops/shop';
import type { ShopPublicDetail } from './useShopDetail';

const AUTO_ADVANCE_MS = 4000;

interface ShopAlbumPhoto {
  uri: string;
  label: string;
}

const withLabel = (label: string, photos: string[]): ShopAlbumPhoto[] => photos.map((uri) => ({ uri, label }));

/** The shop's photos in a horizontal strip. A press opens the photo in full screen. */
export function ShopAlbum({ shop, detail }: { shop: ShopSummary; detail: ShopPublicDetail | undefined }) {
  // Undefined means that the viewer is closed. The first photo has index 0, so test against
  // undefined and not for a truthy value.
  const [openedIndex, setOpenedIndex] = useState<number>();
  const { width } = useScreenSize();
  // Two and a half photos fit the screen: the cut one shows that there are more.
  const size = (width - 3 * space.l - 2 * space.m) / 2.5;
  // An empty list counts like missing details, and an empty image like a missing one, so the album
  // has at least one photo.
  const storefrontPhotos = detail?.storefront_photos.length
    ? detail.storefront_photos
    : [shop.image || DEFAULT_SHOP_IMAGE];
  // The index runs through all three groups: after two storefront photos, the first cashier photo
  // has index 2 and is announced as the third. The strip and the viewer must use this same array,
  // or a press would open another photo.
  const photos = [
    ...withLabel('门头照', storefrontPhotos),
    ...withLabel('收银台', detail?.cashier_photos ?? []),
    ...withLabel('店内', detail?.interior_photos ?? []),
  ];
  return (
    <Section title="商家相册">
      <ScrollView horizontal showsHorizontalScrollIndicator={false} contentContainerStyle={styles.strip}>
        {photos.map(({ uri, label }, index) => (
          <Touchable
            key={label + uri}
            accessibilityLabel={`${label}，第${index + 1}张`}
            style={styles.photo}
            onPress={() => setOpenedIndex(index)}
          >
            <Picture uri={uri} style={[styles.thumbnail, { width: size, height: size }]} />
            <AppText kind="small" color="textSoft" center>
              {label}
            </AppText>
          </Touchable>
        ))}
      </ScrollView>
      <MediaViewer
        visible={openedIndex !== undefined}
        title="商家相册"
        media={photos}
        initialIndex={openedIndex}
        autoAdvanceMs={AUTO_ADVANCE_MS}
        onClose={() => setOpenedIndex(undefined)}
      />
    </Section>
  );
}

const styles = StyleSheet.create({
  strip: { gap: space.m, padding: space.l },
  photo: { gap: space.xs },
  thumbnail: { borderRadius: radius.m },
});
