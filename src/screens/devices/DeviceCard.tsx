/*
 * Draws the card that the device list and the sign-in history share: a head with icon, name, tag
 * and short lines, then a divider, labelled facts and any children. It keeps no state. Callers
 * prepare the texts and pick the disc color, while the card picks the icon and leaves out empty
 * lines and undefined facts.
 */
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../components/base/AppText';
import { Card } from '../../components/base/Card';
import { Icon } from '../../components/icons/Icon';
import { colors, FILL_ROW, pastelColors, radius, space } from '../../components/tokens';

interface Props {
  deviceType?: string;
  /**
   * A key of the palette, not a color value. Callers pass 'mint' for this device or a successful
   * sign-in, 'lilac' for other devices and 'rose' for a failed sign-in.
   */
  circleColor: keyof typeof pastelColors;
  name: string;
  tag?: React.ReactNode;
  /** One or two lines about the type of the device or sign-in, such as 验证码登录 (sign-in by SMS code). */
  lines: (string | undefined)[];
  rightContent?: React.ReactNode;
  /**
   * Labels and their values, shown in the object's order. An undefined value drops the whole row,
   * as for 退出时间 when no sign-out is recorded, but an empty string still leaves a row with its
   * label.
   */
  details: Record<string, string | undefined>;
  children?: React.ReactNode;
}

const ICONS = { ios: 'xpingguo', android: 'xshebeizhuangtai', web: 'monitor' } as const;

/**
 * Narrows the type so that it can index ICONS. A type without an entry, such as 'windows', gets
 * the same icon as Android.
 */
const isKnown = (type?: string): type is keyof typeof ICONS => type !== undefined && type in ICONS;

/** Shows a device on which the user is signed in, or from which somebody has tried to sign in. */
export const DeviceCard = ({ deviceType, circleColor, name, tag, lines, rightContent, details, children }: Props) => (
  <Card style={styles.card}>
    <View style={styles.head}>
      <View style={[styles.disc, { backgroundColor: pastelColors[circleColor] }]}>
        <Icon name={isKnown(deviceType) ? ICONS[deviceType] : 'xshebeizhuangtai'} />
      </View>
      <View style={styles.words}>
        <View style={styles.title}>
          <AppText kind="title" numberOfLines={1} style={styles.name}>
            {name}
          </AppText>
          <View>{tag}</View>
        </View>
        {lines.filter(Boolean).map((line) => (
          <AppText key={line} kind="small" color="textSoft" numberOfLines={1}>
            {line}
          </AppText>
        ))}
      </View>
      {rightContent}
    </View>
    <View style={styles.line} />
    <View style={styles.facts}>
      {Object.entries(details).map(
        ([label, value]) =>
          value !== undefined && (
            <View key={label} style={styles.fact}>
              <AppText kind="small" color="textFaint" style={styles.label}>
                {label}
              </AppText>
              <AppText kind="small" style={styles.name}>
                {value}
              </AppText>
            </View>
          ),
      )}
    </View>
    {children}
  </Card>
);

/**
 * The head may wrap. Content on the right that no longer fits beside the words moves to its own
 * line and stays at the right edge because of flex-end.
 */
const styles = StyleSheet.create({
  card: { gap: space.m },
  head: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'flex-end', columnGap: space.m },
  disc: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center', borderRadius: radius.full },
  words: { ...FILL_ROW, flexBasis: 88 },
  title: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: space.s },
  name: { flexShrink: 1 },
  line: { height: 1, backgroundColor: colors.line },
  facts: { gap: space.xs },
  // Room for four characters, so that the values of all rows are aligned.
  label: { minWidth: 52 },
  fact: { flexDirection: 'row', gap: space.m },
});
