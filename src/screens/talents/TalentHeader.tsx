import { View } from 'react-native';

import { LightStatusBar } from '../../components/page/LightStatusBar';
import { ScreenHeader } from '../../components/page/ScreenHeader';
import { colors } from '../../components/tokens';
import type { TalentTheme } from './talentTheme';

export const TalentHeader = ({ theme }: { theme: TalentTheme }) => (
  <View style={{ backgroundColor: colors[theme.head] }}>
    {theme.onPrimary === 'onAccent' && <LightStatusBar />}
    <ScreenHeader clear large color={theme.onPrimary} title="达人中心" />
  </View>
);
