import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { readText } from '../../api/core/fields';
import { FadeIn } from '../base/FadeIn';
import { LightStatusBar } from '../page/LightStatusBar';
import { LoadingOnDark, LoadingState } from '../page/PageState';
import { Screen } from '../page/Screen';
import { ScreenHeader } from '../page/ScreenHeader';
import { TabHeader } from '../page/TabHeader';
import { colors, gradients, HEADER_HEIGHT, type Color } from '../tokens';

interface Tone {
  background?: Color;
  headerBackground?: string;
  headerExtension?: number;
  textColor?: Color;
}

const TONES = {
  white: { background: 'card' },
  coral: { headerBackground: gradients.shop[0], headerExtension: 88, textColor: 'onAccent' },
  accent: { background: 'card', headerBackground: colors.accent, textColor: 'onAccent' },
  ink: { headerBackground: colors.ink, headerExtension: 140, textColor: 'onInk' },
  entrance: { headerBackground: colors.ink, headerExtension: 428, textColor: 'onInk' },
  /** For videos and the camera. */
  dark: { background: 'darkroom', textColor: 'onDark' },
} satisfies Record<string, Tone>;

/** How a screen looks until its code has loaded. */
export interface ScreenPlaceholderOptions {
  /** Colours of the screen. By default, it has the usual background. */
  tone?: ToneName | ((params: Params) => ToneName | undefined);
  /** Title in the header, if it differs from the title of the screen. It may depend on the route's parameters. */
  headerTitle?: string | ((params: Params) => unknown);
  /** Whether the loaded screen has a large title, as on a coloured header. */
  hasLargeTitle?: boolean;
  /** Leaves space for a second line below the title. */
  hasSubtitle?: boolean;
}

type ToneName = keyof typeof TONES;
type Params = Record<string, unknown>;

interface Props {
  options?: ScreenPlaceholderOptions;
  isTab?: boolean;
  params?: object;
  /** Shown instead of the screen if its code fails to load. */
  children?: React.ReactNode;
}

/** Show the loading indicator only after this time, since the code usually loads much faster. */
const SPINNER_DELAY_MS = 2000;

/**
 * Shown until the code of a screen has loaded. It already has the background and the header of the screen, so that they
 * don't change afterwards.
 */
export function ScreenPlaceholder({
  options: { tone: toneOption, headerTitle, hasLargeTitle, hasSubtitle } = {},
  isTab,
  params,
  children,
}: Props) {
  const { top } = useSafeAreaInsets();
  const routeParams = { ...params };
  const tone = typeof toneOption === 'function' ? toneOption(routeParams) : toneOption;
  const { background, headerBackground, headerExtension, textColor }: Tone = (!children && tone && TONES[tone]) || {};
  const title = readText(typeof headerTitle === 'function' ? headerTitle(routeParams) : headerTitle);
  return (
    <Screen
      background={background}
      header={
        <>
          {!children && tone === 'dark' && <LoadingOnDark />}
          <View style={{ backgroundColor: headerBackground, paddingBottom: headerExtension }}>
            {textColor && <LightStatusBar />}
            {!isTab ? (
              <ScreenHeader
                transparent
                color={textColor}
                large={hasLargeTitle}
                title={title}
                subtitle={hasSubtitle ? '\u00A0' : undefined}
              />
            ) : title ? (
              <TabHeader title={title} />
            ) : (
              <View style={{ height: top + HEADER_HEIGHT }} />
            )}
          </View>
        </>
      }
    >
      {children ||
        (tone !== 'dark' && (
          <FadeIn delayMs={SPINNER_DELAY_MS} style={styles.loading}>
            <LoadingState />
          </FadeIn>
        ))}
    </Screen>
  );
}

const styles = StyleSheet.create({ loading: { flexGrow: 1 } });
