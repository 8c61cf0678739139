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
  settings: StorefrontShopSettings;
  bottom: number;
}

const USUAL_CERTIFICATES: StorefrontCertificate[] = [{ name: '营业执照' }, { name: '食品经营许可证' }];

/** Who sells here, and what proves it. */
export function MerchantInfo({ shop, settings, bottom }: Props) {
  const { supportPickup, minOrderAmount, businessHours, deliveryRadiusKm, certificates, photos } = settings;
  const [opened, setOpened] = useState<{ title: string; uri?: string }>();
  return (
    <PageScrollView style={styles.ground} contentContainerStyle={[styles.page, { paddingBottom: bottom }]}>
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
          {(certificates.length > 0 ? certificates : USUAL_CERTIFICATES).map(({ name, url }, index) => (
            <Proof
              key={`${name} ${index}`}
              title={name}
              note={url ? '已认证，点击查看' : '已认证'}
              onPress={() => setOpened({ title: name, uri: url })}
            />
          ))}
          {photos.map(({ title, uris }) => (
            <Proof
              key={title}
              title={title}
              note={uris.length > 1 ? `共${uris.length}张，点击查看` : '点击查看'}
              thumbnail={uris[0]}
              onPress={() => setOpened({ title, uri: uris[0] })}
            />
          ))}
        </Section>
      </SpacedSections>
      <MediaViewer
        visible={opened !== undefined}
        staysOnTap="onPicture"
        title={opened?.title}
        media={[opened?.uri ? { uri: opened.uri } : { label: '暂无证照图片' }]}
        onClose={() => setOpened(undefined)}
      />
    </PageScrollView>
  );
}

interface ProofProps {
  title: string;
  note: string;
  /** A licence has a sign in its place. */
  thumbnail?: string;
  onPress: () => void;
}

const Proof = ({ title, note, thumbnail, onPress }: ProofProps) => (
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

const styles = StyleSheet.create({
  ground: { flex: 1, backgroundColor: colors.background },
  page: { padding: space.l },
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
