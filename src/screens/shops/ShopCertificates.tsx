import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import type { StoreCertificate } from '../../api/base/shops';
import { trimmed } from '../../api/core/fields';
import { AppText } from '../../components/base/AppText';
import { Picture } from '../../components/base/Picture';
import { FullScreenPager } from '../../components/layers/FullScreenPager';
import { colors, radius, space } from '../../components/tokens';

interface Props {
  visible: boolean;
  certificates: StoreCertificate[];
  onClose: () => void;
}

/** The shop's licences, as pictures that fill the screen. */
export function ShopCertificates({ visible, certificates, onClose }: Props) {
  const [page, setPage] = useState(0);
  const slides = certificates.length > 0 ? certificates : [{ name: '暂无资质', url: '' }];
  return (
    <FullScreenPager visible={visible} title="店铺资质" page={page} onPageChange={setPage} onClose={onClose}>
      {slides.map((certificate, index) => (
        // oxlint-disable-next-line react/no-array-index-key -- two licences may bear one name
        <Slide key={index} {...certificate} />
      ))}
    </FullScreenPager>
  );
}

function Slide({ name, url }: StoreCertificate) {
  const [failed, setFailed] = useState(false);
  const watermark = failed ? '加载失败' : 'Lumora';
  return (
    <View style={styles.slide}>
      {trimmed(url) && !failed ? (
        <Picture uri={url} fit="contain" label={name} style={styles.picture} onError={() => setFailed(true)} />
      ) : (
        <View style={[styles.picture, styles.box]}>
          <AppText kind="display" style={styles.watermark}>
            {watermark}
          </AppText>
          {failed && (
            <AppText color="onDark" center numberOfLines={2}>
              {name}
            </AppText>
          )}
        </View>
      )}
      <AppText color="onDark" center>
        {name}
      </AppText>
    </View>
  );
}

const styles = StyleSheet.create({
  slide: { gap: space.l, paddingHorizontal: space.l },
  picture: { aspectRatio: 4 / 3, borderRadius: radius.m, backgroundColor: colors.darkroom },
  box: { alignItems: 'center', justifyContent: 'center', backgroundColor: colors.text },
  watermark: { color: colors.onDark, opacity: 0.18, transform: [{ rotate: '-18deg' }] },
});
