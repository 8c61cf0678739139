/*
 * Turns the reason for a failed location or region lookup into a notice with one button. The
 * reason selects a text from a table, and the button either opens the matching settings or calls
 * the parent's retry.
 */
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../components/base/AppText';
import { Touchable } from '../../components/base/Touchable';
import { Icon } from '../../components/icons/Icon';
import { colors, radius, space } from '../../components/tokens';
import { openSystemLocationSettings } from '../../platform/device/devicePosition';
import { canOpenAppSettings, openAppSettings } from '../../platform/otherApps/links';
import type { NearbyHint } from './nearbyShops';

/**
 * The Record type makes the compiler demand an entry for each new hint. Give link and open
 * together, because a link alone would produce a button that does nothing. The texts name the
 * fallback city, so they must agree with FALLBACK_SEARCH_POSITION in the search.
 */
const HINTS: Record<NearbyHint, { text: string; link?: string; open?: () => void }> = {
  system_location: {
    text: '系统「位置信息」总开关未开启，已回退到贵阳附近门店。',
    link: '去打开定位服务',
    open: openSystemLocationSettings,
  },
  permission: {
    text: '未授予定位权限，已回退到贵阳附近门店。可在设置里开启定位以获取本地门店。',
    link: '去应用设置',
    open: openAppSettings,
  },
  region_missing: { text: '当前城市解析失败，暂无法加载附近店铺。请先选择城市后重试。' },
  generic: { text: '暂时无法获取当前位置，已回退到贵阳附近门店。' },
};

/** Explains why the shops aren't near the user, with a button to solve the problem or to try again. */
export function LocationHint({ hint, onRetry }: { hint: NearbyHint; onRetry: () => void }) {
  const { text, link, open } = HINTS[hint];
  // Retrying is the way out whenever settings can't help or can't be opened. For example,
  // 'generic' has no link, and 'permission' also gets the retry button if canOpenAppSettings is
  // false.
  const button = link && canOpenAppSettings ? { label: link, onPress: open } : { label: '重试', onPress: onRetry };
  return (
    <View accessibilityRole="alert" style={styles.hint}>
      <Icon name="xshouhuodizhi" size={18} color="warning" />
      <View style={styles.words}>
        <AppText kind="small">{text}</AppText>
        <Touchable accessibilityLabel={button.label} visibleSize={20} style={styles.way} onPress={button.onPress}>
          <AppText kind="small" strong color="accentText">
            {button.label}
          </AppText>
        </Touchable>
      </View>
    </View>
  );
}

/**
 * Without alignSelf, the button would stretch across the whole column, and taps beside its label
 * would trigger it.
 */
const styles = StyleSheet.create({
  hint: {
    flexDirection: 'row',
    gap: space.s,
    marginBottom: space.m,
    padding: space.m,
    borderRadius: radius.m,
    backgroundColor: colors.warningSoft,
  },
  words: { flex: 1, gap: space.xs },
  way: { alignSelf: 'flex-start' },
});
