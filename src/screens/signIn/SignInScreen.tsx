import { StyleSheet } from 'react-native';

import { Gradient } from '../../components/base/Gradient';
import { Screen } from '../../components/page/Screen';
import { ScreenHeader } from '../../components/page/ScreenHeader';

interface Props {
  children: React.ReactNode;
  /** Instead of leaving the screen. */
  onBack?: () => void;
}

/** The frame of the pages before the app knows who is there: warm light from above. */
export function SignInScreen({ children, onBack }: Props) {
  return (
    <Screen
      ground="card"
      header={
        <>
          <Gradient name="welcome" style={styles.light} />
          <ScreenHeader clear onBack={onBack} />
        </>
      }
    >
      {children}
    </Screen>
  );
}

const styles = StyleSheet.create({ light: { position: 'absolute', top: 0, left: 0, right: 0, height: 320 } });
