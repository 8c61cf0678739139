/*
 * Lists the facts about a shop in one section and its certificates and photos in another. Rows
 * whose setting is missing or has no meaning are left out or get a replacement text. A press on a
 * certificate or photo stores its title and image address in `openedPhoto`, which opens the one
 * `MediaViewer` that all these rows share. Closing the viewer clears that state again.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../components/base/AppText';
import { Picture } from '../../components/base/Picture';
import { Touchable } from '../../components/base/Touchable';
import { Tag } from '../../components/controls/Badge';
import { Icon } from '../../components/icons/Icon';
import { MediaViewer } from '../../components/layers/MediaViewer';
import { DetailRow } from '../../components/lists/DetailRow';
import { Section } from '../../components/lists/ListRow';
import { SpacedSections } from '../../components/lists/SpacedSections';
import { PageScrollView } from '../../components/page/PageScrollView';
import { colors, radius, space } from '../../components/tokens';
import { formatYuan } from '../../services/formats/money';
import type { StorefrontCertificate, StorefrontShop, StorefrontShopSettings } from './storefrontShop';

interface Props {
  shop: StorefrontShop;
  /**
   * Photo rows use the title alone as their key, so the titles in `photos` must differ.
   * Certificate keys include the index, so two certificates may have the same name.
   */
  settings: StorefrontShopSettings;
  /**
   * Takes the place of the content's `space.l` padding at the bottom; it isn't added to it.
   */
  bottomPadding: number;
}

/**
 * Listed only if the settings contain no certificates; a single real entry replaces both. As they
 * have no `url`, a press on them opens the viewer with a text instead of a picture.
 */
const DEFAULT_CERTIFICATES: StorefrontCertificate[] = [{ name: '营业执照' }, { name: '食品经营许可证' }];

/** Tab with the shop's details, certificates and photos. */
export function MerchantInfo({ shop, settings, bottomPadding }: Props) {
  // `supportPickup` has three states: undefined hides the pickup row, false shows 不支持, and true
  // also renames the minimum price to 外送起送价, since it then applies to delivery only. A
  // `deliveryRadiusKm` of 3 reads 3km内, while 0 reads 不配送. A `minOrderAmount` of 0 hides its row.
  const { supportPickup, minOrderAmount, businessHours, deliveryRadiusKm, certificates, photos } = settings;
  // Undefined means that the viewer is closed. An object without `uri` still opens it, with 暂无证照图片
  // in place of the picture, so visibility must depend on the object and not on its `uri`.
  const [openedPhoto, setOpenedPhoto] = useState<{ title: string; uri?: string }>();
  return (
    <PageScrollView style={styles.page} contentContainerStyle={[styles.content, { paddingBottom: bottomPadding }]}>
      <SpacedSections>
        <Section title="商家信息">
          <DetailRow label="店铺名称" value={shop.name} />
          <DetailRow label="评分" value={shop.rating} />
          <DetailRow label="营业时间" value={businessHours || '09:00 - 22:00'} />
          <DetailRow label="配送范围" value={deliveryRadiusKm > 0 ? `${deliveryRadiusKm}km内` : '不配送'} />
          {supportPickup !== undefined && (
            <DetailRow
              label="到店自取"
              value={
                <>
                  <AppText>{supportPickup ? '支持' : '不支持'}</AppText>
                  {supportPickup && (
                    <View>
                      <Tag label="到店取自取免起送价" tone="success" />
                    </View>
                  )}
                </>
              }
            />
          )}
          {minOrderAmount > 0 && (
            <DetailRow
              label={supportPickup ? '外送起送价' : '起送价'}
              value={
                <>
                  <AppText>{formatYuan(minOrderAmount)}</AppText>
                  {supportPickup && (
                    <AppText kind="caption" color="success">
                      到店取自取免起送价
                    </AppText>
                  )}
                </>
              }
            />
          )}
        </Section>
        <Section title="资质证明">
          {(certificates.length > 0 ? certificates : DEFAULT_CERTIFICATES).map(({ name, url }, index) => (
            <ProofRow
              key={`${name} ${index}`}
              title={name}
              note={url ? '已认证，点击查看' : '已认证'}
              onPress={() => setOpenedPhoto({ title: name, uri: url })}
            />
          ))}
          {photos.map(({ title, uris }) => (
            <ProofRow
              key={title}
              title={title}
              note={uris.length > 1 ? `共${uris.length}张，点击查看` : '点击查看'}
              thumbnail={uris[0]}
              onPress={() => setOpenedPhoto({ title, uri: uris[0] })}
            />
          ))}
        </Section>
      </SpacedSections>
      <MediaViewer
        visible={openedPhoto !== undefined}
        staysOnTap="onPicture"
        title={openedPhoto?.title}
        media={[openedPhoto?.uri ? { uri: openedPhoto.uri } : { label: '暂无证照图片' }]}
        onClose={() => setOpenedPhoto(undefined)}
      />
    </PageScrollView>
  );
}

interface ProofRowProps {
  title: string;
  /**
   * Shown below the title, and read out together with it as the label of the whole row.
   */
  note: string;
  /** Leave this out for certificates: an icon is shown instead. */
  thumbnail?: string;
  onPress: () => void;
}

/**
 * Serves certificates and photos alike. A photo entry without any image has no thumbnail either,
 * so it falls back to the same icon as a certificate.
 */
const ProofRow = ({ title, note, thumbnail, onPress }: ProofRowProps) => (
  <Touchable accessibilityLabel={`${title}，${note}`} pressEffect="background" style={styles.proof} onPress={onPress}>
    {thumbnail ? (
      <Picture uri={thumbnail} style={styles.thumbnail} />
    ) : (
      <View style={[styles.thumbnail, styles.sign]}>
        <Icon name="xzhanghao" size={24} color="success" />
      </View>
    )}
    <View style={styles.words}>
      <AppText>{title}</AppText>
      <AppText kind="small" color="textSoft">
        {note}
      </AppText>
    </View>
    <Icon name="xyoujiantou" size={18} color="textFaint" />
  </Touchable>
);

/**
 * `thumbnail` sizes both the picture and the box around the icon, so the titles line up in either
 * case. `sign` only adds the centring and the background for the icon.
 */
const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: colors.background },
  content: { padding: space.l },
  proof: {
    minHeight: 72,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.m,
    paddingVertical: space.m,
    paddingHorizontal: space.l,
  },
  thumbnail: { width: 48, height: 48, borderRadius: radius.s },
  sign: { alignItems: 'center', justifyContent: 'center', backgroundColor: colors.successSoft },
  words: { flex: 1 },
});
