import { StyleSheet, View } from 'react-native';

import { AppText } from '../base/AppText';
import { Gradient } from '../base/Gradient';
import { Ornament } from '../base/Ornament';
import { colors, gradients, radius, space } from '../tokens';
import { QrCode } from './QrCode';

interface Props {
  /** What the code is: "邀请码". */
  label: string;
  code: string;
  /** What a scanner reads; without it, `waiting` stands in its place. */
  link: string;
  waiting: string;
  /** What scanning it leads to. */
  hint: string;
}

/** What the album gets when people share their code: the code to be read, and to be scanned. In a `Poster`. */
export const SharePoster = ({ label, code, link, waiting, hint }: Props) => (
  <View style={styles.poster}>
    <View style={styles.head}>
      <AppText kind="small" color="textSoft">
        {label}
      </AppText>
      <AppText kind="display" color="accentText" numberOfLines={1} adjustsFontSizeToFit style={styles.code}>
        {code || '--'}
      </AppText>
    </View>
    <Gradient colors={[...gradients.poster]} style={styles.ground}>
      <Ornament beyond={{ right: -94, top: -137 }} strength={0.3} />
      <View style={styles.plate}>
        {link ? (
          <QrCode label={hint} text={link} size={CODE} />
        ) : (
          <AppText kind="small" color="textSoft" center style={styles.waiting}>
            {waiting}
          </AppText>
        )}
      </View>
      <AppText kind="small" color="onGold" center style={styles.hint}>
        {hint}
      </AppText>
    </Gradient>
  </View>
);

const CODE = 195;

const styles = StyleSheet.create({
  poster: { gap: space.l, paddingTop: 24, paddingHorizontal: space.xl, paddingBottom: space.xl },
  head: { paddingHorizontal: space.xs },
  code: { letterSpacing: 2 },
  ground: { overflow: 'hidden', alignItems: 'center', gap: space.m, padding: space.l, borderRadius: radius.l },
  plate: { maxWidth: '100%', padding: 24, borderRadius: radius.m, backgroundColor: colors.card },
  waiting: { width: CODE, maxWidth: '100%' },
  hint: { maxWidth: 190, fontWeight: '500' },
});
