import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { CornerDecoration } from '../../components/base/CornerDecoration';
import { Gradient } from '../../components/base/Gradient';
import { IconButton } from '../../components/controls/IconButton';
import { Screen } from '../../components/page/Screen';
import { colors, radius, space } from '../../components/tokens';
import { useAppNavigation } from '../../services/navigation/useAppNavigation';

interface Props {
  children: React.ReactNode;
  /**
   * Called when the user goes back, by a button or a gesture. Shows the previous step instead of leaving the page.
   * Undefined on the first step.
   */
  stepBack?: () => void;
}

/** Layout of the pages on which the user signs in or resets the password. */
export function SignInLayout({ children, stepBack }: Props) {
  const { top } = useSafeAreaInsets();
  const { goBack } = useAppNavigation();
  return (
    <Screen
      background="card"
      stepBack={stepBack}
      header={
        <>
          <View style={styles.light}>
            <Gradient name="welcome" style={StyleSheet.absoluteFill} />
            <CornerDecoration size={300} overflow={{ right: 92, top: 64 }} />
          </View>
          <View style={[styles.header, { paddingTop: top + space.s }]}>
            <IconButton name="xfanhui" size={26} label="返回" style={styles.back} onPress={stepBack ?? goBack} />
          </View>
        </>
      }
    >
      {children}
    </Screen>
  );
}

const styles = StyleSheet.create({
  light: { position: 'absolute', top: 0, left: 0, right: 0, height: 320, overflow: 'hidden' },
  header: { flexDirection: 'row', paddingHorizontal: space.l, paddingBottom: space.s },
  back: { borderRadius: radius.full, backgroundColor: colors.card },
});
