import { StatusBar, View } from 'react-native';

import { ScreenHeader } from '../../components/page/ScreenHeader';
import { colors } from '../../components/tokens';
import { useInFront } from '../../services/navigation/useInFront';
import type { TalentTheme } from './talentTheme';

export function TalentHeader({ theme }: { theme: TalentTheme }) {
  const inFront = useInFront();
  return (
    <View style={{ backgroundColor: colors[theme.head] }}>
      {inFront && theme.onPrimary === 'onAccent' && <StatusBar barStyle="light-content" />}
      <ScreenHeader clear color={theme.onPrimary} title="达人中心" />
    </View>
  );
}
