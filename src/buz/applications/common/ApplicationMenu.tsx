import { StyleSheet, View } from 'react-native';

import { Drawing } from '../../../components/drawings/Drawing';
import { Loaded } from '../../../components/page/Loaded';
import { SignedOut } from '../../../components/page/PageState';
import { PaleParts } from '../../../components/page/Pale';
import { Screen } from '../../../components/page/Screen';
import { ScreenHeader } from '../../../components/page/ScreenHeader';
import { space } from '../../../components/tokens';
import type { ScreenData } from '../../../hooks/useScreenData';
import { Entrance, ENTRANCE_HEIGHT } from './Entrance';

type Door = Omit<React.ComponentProps<typeof Entrance>, 'icon'>;

interface Props {
  title: string;
  check: ScreenData<{ hasPendingOrApproved: boolean }>;
  /** Only there while nobody's application is open. */
  apply: React.ComponentProps<typeof Entrance>;
  review: Door;
  children?: React.ReactNode;
}

/** The ways that lie before people who apply: into the form, and to what has become of it. */
export const ApplicationMenu = ({ title, check, apply, review, children }: Props) => (
  <Screen header={<ScreenHeader title={title} />}>
    <View style={styles.drawing}>
      <Drawing scene="rising" />
    </View>
    {check.data || check.failure || check.signedOut ? (
      <>
        <Loaded isPart of={check} pale={null}>
          {({ hasPendingOrApproved }) => !hasPendingOrApproved && <Entrance {...apply} />}
        </Loaded>
        <Entrance icon="xrili" {...review} />
      </>
    ) : (
      // How many ways there are decides where each of them stands.
      <PaleParts heights={[ENTRANCE_HEIGHT, ENTRANCE_HEIGHT]} />
    )}
    {check.signedOut && <SignedOut />}
    {children}
  </Screen>
);

const styles = StyleSheet.create({ drawing: { alignItems: 'center', paddingVertical: space.l } });
