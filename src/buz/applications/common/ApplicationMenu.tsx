import { StyleSheet, View } from 'react-native';

import { Illustration } from '../../../components/drawings/Illustration';
import { LoadableContent } from '../../../components/page/LoadableContent';
import { SignedOutState } from '../../../components/page/PageState';
import { Screen } from '../../../components/page/Screen';
import { ScreenHeader } from '../../../components/page/ScreenHeader';
import { BlocksSkeleton } from '../../../components/page/Skeleton';
import { space } from '../../../components/tokens';
import type { ScreenData } from '../../../hooks/useScreenData';
import type { ApplyCheck } from './applicationConfig';
import { MENU_CARD_HEIGHT, MenuCard } from './MenuCard';

type MenuEntry = Omit<React.ComponentProps<typeof MenuCard>, 'icon'>;

interface Props {
  title: string;
  check: ScreenData<ApplyCheck>;
  /** The card that opens the form. Hidden if the user has an application that is pending or approved. */
  apply: React.ComponentProps<typeof MenuCard>;
  review: MenuEntry;
  children?: React.ReactNode;
}

/** The start page for applications: one card opens the form, the other opens the earlier applications. */
export const ApplicationMenu = ({ title, check, apply, review, children }: Props) => (
  <Screen header={<ScreenHeader title={title} />}>
    {!check.isSignedOut && (
      <View style={styles.top}>
        <View style={styles.drawing}>
          <Illustration name="rising" />
        </View>
        {!check.data?.hasPendingOrApproved && (
          <LoadableContent isPart screenData={check} skeleton={<BlocksSkeleton heights={[MENU_CARD_HEIGHT]} />}>
            {() => <MenuCard {...apply} />}
          </LoadableContent>
        )}
      </View>
    )}
    <MenuCard icon="xrili" {...review} />
    {check.isSignedOut && <SignedOutState />}
    {children}
  </Screen>
);

const styles = StyleSheet.create({
  // The height stays the same if the card for a new application is hidden. Otherwise the card below would move while
  // the user taps it.
  top: { minHeight: 194 + 3 * space.l + MENU_CARD_HEIGHT, gap: space.l },
  drawing: { flexGrow: 1, alignItems: 'center', justifyContent: 'center', paddingVertical: space.l },
});
