import { StyleSheet, View } from 'react-native';

import { AppText } from '../base/AppText';
import { CornerDecoration } from '../base/CornerDecoration';
import { Gradient } from '../base/Gradient';
import { colors, gradients, radius, space } from '../tokens';
import { QrCode } from './QrCode';

interface Props {
  /** What the code is, such as 邀请码 (invitation code). */
  label: string;
  code: string;
  /** Content of the QR code. If it is empty, `missingLinkText` is shown instead. */
  link: string;
  missingLinkText: string;
  /** Tells the reader what happens after scanning the code. */
  hint: string;
}

/**
 * A poster with a code as text and as a QR code, which users save to their album and share. Place it in a
 * `HiddenPoster`.
 */
export const QrCodePoster = ({ label, code, link, missingLinkText, hint }: Props) => (
  <View style={styles.poster}>
    <View style={styles.header}>
      <AppText kind="small" color="textSoft">
        {label}
      </AppText>
      <AppText kind="display" color="accentText" numberOfLines={1} adjustsFontSizeToFit style={styles.code}>
        {code || '--'}
      </AppText>
    </View>
    <Gradient colors={[...gradients.poster]} style={styles.background}>
      <CornerDecoration overflow={{ right: -94, top: -137 }} opacity={0.3} />
      <View style={styles.plate}>
        {link ? (
          <QrCode label={hint} text={link} size={QR_CODE_SIZE} />
        ) : (
          <AppText kind="small" color="textSoft" center style={styles.waiting}>
            {missingLinkText}
          </AppText>
        )}
      </View>
      <AppText kind="small" color="onGold" center style={styles.hint}>
        {hint}
      </AppText>
    </Gradient>
  </View>
);

const QR_CODE_SIZE = 195;

const styles = StyleSheet.create({
  poster: { gap: space.l, paddingTop: 24, paddingHorizontal: space.xl, paddingBottom: space.xl },
  header: { paddingHorizontal: space.xs },
  code: { letterSpacing: 2 },
  background: { overflow: 'hidden', alignItems: 'center', gap: space.m, padding: space.l, borderRadius: radius.l },
  plate: { maxWidth: '100%', padding: 24, borderRadius: radius.m, backgroundColor: colors.card },
  waiting: { width: QR_CODE_SIZE, maxWidth: '100%' },
  hint: { maxWidth: 190, fontWeight: '500' },
});
