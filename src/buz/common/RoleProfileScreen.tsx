import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { AppText } from '../../components/base/AppText';
import { CornerDecoration } from '../../components/base/CornerDecoration';
import { Badge } from '../../components/controls/Badge';
import { Button } from '../../components/controls/Button';
import { Icon } from '../../components/icons/Icon';
import type { IconName } from '../../components/icons/iconShapes';
import { ListRow, Section } from '../../components/lists/ListRow';
import { LoadableText } from '../../components/page/LoadableText';
import { SignedOutState } from '../../components/page/PageState';
import { FullWidthTop, Screen } from '../../components/page/Screen';
import { colors, FILL_ROW, radius, space } from '../../components/tokens';
import { createDialogOrigin } from '../../platform/alerts/dialogOrigin';
import { showConfirm } from '../../platform/alerts/dialogs';
import type { RouteName } from '../../services/navigation/routes';
import { useAppNavigation } from '../../services/navigation/useAppNavigation';
import { useCsUnreadCount } from '../../services/unread/csUnreadCount';

/** Each inner list is shown as one card. */
export type RoleMenu = { label: string; icon: IconName; opens: RouteName }[][];

interface Props {
  avatarAndName: React.ReactNode;
  /** Shown below the name, such as the agent's region. Undefined while it is loading. */
  accountText: string | undefined;
  /**
   * Name of this part of the app, such as 代理商中心 (agent centre). A dialog shows the name before the user switches to the
   * personal account. Without a name, there is no button to switch.
   */
  centerName?: string;
  /** Shown at the bottom of the header. */
  extraInfo?: React.ReactNode;
  menu: RoleMenu;
  signedOut?: boolean;
  /** Shown below the menu, so that the menu doesn't move when this content has loaded. */
  children?: React.ReactNode;
  footer?: string;
}

/** The profile page of a merchant, an agent or a factory. A button leads back to the personal account. */
export function RoleProfileScreen({
  avatarAndName,
  accountText,
  centerName,
  extraInfo,
  menu,
  signedOut,
  children,
  footer,
}: Props) {
  const { top } = useSafeAreaInsets();
  const navigation = useAppNavigation();
  const unread = useCsUnreadCount();

  const switchToPersonal = async () => {
    if (
      await showConfirm(createDialogOrigin(), '切换到个人账户', `当前为${centerName}，确定要切换到个人账户吗？`, {
        no: '取消',
      })
    ) {
      navigation.popTo('MainTabs', { screen: 'Profile' });
    }
  };

  return (
    <Screen>
      <FullWidthTop style={[styles.head, { paddingTop: top }]}>
        <CornerDecoration size={260} overflow={{ right: 70, top: 30 }} color="ember" opacity={0.14} />
        <AppText kind="title" color="onInk" center accessibilityRole="header" style={styles.title}>
          我的
        </AppText>
        {avatarAndName}
        <View style={styles.account}>
          <LoadableText color="onInkSoft" style={styles.region}>
            {accountText}
          </LoadableText>
          {centerName && (
            <Button size="small" kind="outline" label="切换个人账户" onPress={() => void switchToPersonal()} />
          )}
        </View>
        {extraInfo}
      </FullWidthTop>

      {signedOut ? (
        <SignedOutState />
      ) : (
        menu.map((rows) => (
          <Section key={rows[0]!.label}>
            {rows.map(({ label, icon, opens }) => (
              <ListRow
                key={label}
                icon={icon}
                label={label}
                value={opens === 'Service' && unread > 0 && <Badge count={unread} />}
                onPress={() => navigation.navigate(opens)}
              />
            ))}
          </Section>
        ))
      )}
      {children}
      {footer && (
        <AppText kind="small" color="textFaint" center>
          {footer}
        </AppText>
      )}
    </Screen>
  );
}

interface AvatarProps {
  icon: IconName;
  /** Undefined while the name is loading. */
  name?: string;
}

/** Shows an icon and a name, for roles without a profile picture. */
export const RoleIconAndName = ({ icon, name }: AvatarProps) => (
  <View style={styles.face}>
    <View style={styles.disc}>
      <Icon name={icon} size={32} color="onInk" />
    </View>
    <LoadableText kind="heading" color="onInk" numberOfLines={2} style={styles.words}>
      {name}
    </LoadableText>
  </View>
);

const styles = StyleSheet.create({
  head: {
    gap: space.l,
    overflow: 'hidden',
    paddingHorizontal: space.xl,
    paddingBottom: space.xl,
    backgroundColor: colors.ink,
  },
  title: { lineHeight: 48 },
  account: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: space.m },
  region: { ...FILL_ROW, flexBasis: 110 },
  words: { flex: 1, minWidth: 0 },
  face: { flexDirection: 'row', alignItems: 'center', gap: space.l },
  disc: {
    width: 72,
    height: 72,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.full,
    backgroundColor: colors.inkPressed,
  },
});
