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

/** What belongs together stands in one card. */
export type RoleMenu = { label: string; icon: IconName; opens: RouteName }[][];

interface Props {
  /** Picture and name. */
  face: React.ReactNode;
  /** In which part they are here; nothing while it is on its way. */
  account: string | undefined;
  /** What they leave for the personal side; without it, there is no such way here. */
  centre?: string;
  /** Further facts in the head. */
  facts?: React.ReactNode;
  menu: RoleMenu;
  signedOut?: boolean;
  /** Below the menu: what comes late must not push it from under a finger. */
  children?: React.ReactNode;
  foot?: string;
}

/** The own corner of a merchant, an agent or a factory, and the way back to the personal side. */
export function RoleProfile({ face, account, centre, facts, menu, signedOut, children, foot }: Props) {
  const { top } = useSafeAreaInsets();
  const navigation = useAppNavigation();
  const unread = useCsUnreadCount();

  const switchToPersonal = async () => {
    if (
      await showConfirm(createDialogOrigin(), '切换到个人账户', `当前为${centre}，确定要切换到个人账户吗？`, {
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
        {face}
        <View style={styles.account}>
          <LoadableText color="onInkSoft" style={styles.region}>
            {account}
          </LoadableText>
          {centre && (
            <Button size="small" kind="outline" label="切换个人账户" onPress={() => void switchToPersonal()} />
          )}
        </View>
        {facts}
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
      {foot && (
        <AppText kind="small" color="textFaint" center>
          {foot}
        </AppText>
      )}
    </Screen>
  );
}

interface FaceProps {
  icon: IconName;
  /** Nothing while it is on its way. */
  name?: string;
}

/** Who somebody is here, where the role has no picture of its own. */
export const RoleFace = ({ icon, name }: FaceProps) => (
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
  words: { flex: 1 },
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
