/*
 * Draws a bottom menu from a fixed list of entries and navigates to the one that is pressed. A
 * press doesn't navigate directly: the action is handed to `closeAndRun`, and the sheet's
 * `onClosed` triggers `runPendingAction`. The entry's `subTab` and the sign-in state then decide
 * the destination. The cancel button calls `onClose` alone, with no action to follow.
 */
import { Fragment } from 'react';
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { Touchable } from '../../../components/base/Touchable';
import { Button } from '../../../components/controls/Button';
import { Icon } from '../../../components/icons/Icon';
import type { IconName } from '../../../components/icons/iconShapes';
import { IconWithCircle, type PastelColor } from '../../../components/icons/IconWithCircle';
import { Sheet } from '../../../components/layers/Sheet';
import { usePendingAction } from '../../../components/layers/usePendingAction';
import { colors, radius, space } from '../../../components/tokens';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';
import { useAuth } from '../../../services/session/AuthContext';

interface MenuEntry {
  icon: IconName;
  circleColor: PastelColor;
  title: string;
  note: string;
  /**
   * The campaigns that the entry opens: those that the user has started (`promoter`) or joined. Without `subTab`, the
   * entry opens the rules, for which no sign-in is needed.
   */
  subTab?: 'promoter' | 'joined';
}

/**
 * The array order is the order on screen. Each title is also the React key and the accessibility
 * label, so titles must differ from one another.
 */
const ENTRIES: MenuEntry[] = [
  {
    icon: 'xfuwuhuoyue',
    circleColor: 'peach',
    title: '我发起的',
    note: '管理你发起的拼团和砍一刀',
    subTab: 'promoter',
  },
  { icon: 'xqianyue', circleColor: 'butter', title: '我参与的', note: '快速查看参与记录和当前进度', subTab: 'joined' },
  { icon: 'xa-kaoshilianxi', circleColor: 'sky', title: '规则说明', note: '查看拼团与限时砍玩法规则' },
];

/** Menu with links to the user's own campaigns and to the rules. */
export function CampaignMenu({ visible, onClose }: { visible: boolean; onClose: () => void }) {
  const navigation = useAppNavigation();
  const { isLoggedIn } = useAuth();
  // Both functions belong together: without `runPendingAction` on the sheet's `onClosed`, the
  // action given to `closeAndRun` would have no trigger here.
  const { closeAndRun, runPendingAction } = usePendingAction(onClose);

  const open = ({ subTab }: MenuEntry) => {
    // The missing `subTab` is tested before the sign-in state, so signed-out users can still read
    // the rules. For 我发起的, a signed-in user gets `DrMyActivities` with `promoter` as its first
    // tab, while a signed-out user gets `Login`. The chosen tab isn't passed along to `Login`.
    if (!subTab) navigation.navigate('TalentRules');
    else if (isLoggedIn) navigation.navigate('DrMyActivities', { initialGroupBuySubTab: subTab });
    else navigation.navigate('Login');
  };
  return (
    <Sheet label="达人快捷入口" visible={visible} onClose={onClose} onClosed={runPendingAction}>
      <View style={styles.handle} />
      <View>
        <AppText kind="heading" accessibilityRole="header">
          达人快捷入口
        </AppText>
        <AppText kind="small" color="textSoft">
          查看你的活动与规则说明
        </AppText>
      </View>
      <View>
        {ENTRIES.map((way, index) => (
          <Fragment key={way.title}>
            {index > 0 && <View style={styles.line} />}
            <Touchable accessibilityLabel={way.title} style={styles.way} onPress={() => closeAndRun(() => open(way))}>
              <IconWithCircle name={way.icon} circleColor={way.circleColor} size={32} />
              <View style={styles.words}>
                <AppText kind="title">{way.title}</AppText>
                <AppText kind="small" color="textSoft">
                  {way.note}
                </AppText>
              </View>
              <Icon name="xyoujiantou" size={18} color="textFaint" />
            </Touchable>
          </Fragment>
        ))}
      </View>
      <Button kind="outline" label="取消" onPress={onClose} />
    </Sheet>
  );
}

/**
 * The divider's left margin of 60 is a fixed number, whereas the words start after `space.s`, the
 * 32 wide circle and `space.xl`. Changing one of those doesn't move the divider with them.
 */
const styles = StyleSheet.create({
  handle: {
    alignSelf: 'center',
    width: 40,
    height: 4,
    marginTop: space.xs,
    borderRadius: radius.full,
    backgroundColor: colors.lineStrong,
  },
  way: { minHeight: 76, flexDirection: 'row', alignItems: 'center', gap: space.xl, paddingLeft: space.s },
  words: { flex: 1 },
  line: { height: 1, marginLeft: 60, backgroundColor: colors.line },
});
