import { StyleSheet, View } from 'react-native';

import { Illustration } from '../../../components/drawings/Illustration';
import { LoadedContent } from '../../../components/page/LoadedContent';
import { SignedOutState } from '../../../components/page/PageState';
import { Screen } from '../../../components/page/Screen';
import { ScreenHeader } from '../../../components/page/ScreenHeader';
import { BlocksSkeleton } from '../../../components/page/Skeleton';
import { space } from '../../../components/tokens';
import type { ScreenData } from '../../../hooks/useScreenData';
import type { ApplyCheck } from './applicationDesk';
import { Entrance, ENTRANCE_HEIGHT } from './Entrance';

type Door = Omit<React.ComponentProps<typeof Entrance>, 'icon'>;

interface Props {
  title: string;
  check: ScreenData<ApplyCheck>;
  /** Only there while nobody's application is open. */
  apply: React.ComponentProps<typeof Entrance>;
  review: Door;
  children?: React.ReactNode;
}

/** The ways that lie before people who apply: into the form, and to what has become of it. */
export const ApplicationMenu = ({ title, check, apply, review, children }: Props) => (
  <Screen header={<ScreenHeader title={title} />}>
    {!check.isSignedOut && (
      <View style={styles.top}>
        <View style={styles.drawing}>
          <Illustration name="rising" />
        </View>
        {!check.data?.hasPendingOrApproved && (
          <LoadedContent isPart screenData={check} skeleton={<BlocksSkeleton heights={[ENTRANCE_HEIGHT]} />}>
            {() => <Entrance {...apply} />}
          </LoadedContent>
        )}
      </View>
    )}
    <Entrance icon="xrili" {...review} />
    {check.isSignedOut && <SignedOutState />}
    {children}
  </Screen>
);

const styles = StyleSheet.create({
  // As high without the way into the form: the one below stays under the finger.
  top: { minHeight: 194 + 3 * space.l + ENTRANCE_HEIGHT, gap: space.l },
  drawing: { flexGrow: 1, alignItems: 'center', justifyContent: 'center', paddingVertical: space.l },
});
