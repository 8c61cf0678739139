import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { readText } from '../../api/core/fields';
import { Appear } from '../base/Appear';
import { LightStatusBar } from '../page/LightStatusBar';
import { Loading, LoadingOnDark } from '../page/PageState';
import { Screen } from '../page/Screen';
import { ScreenHeader } from '../page/ScreenHeader';
import { TabHeader } from '../page/TabHeader';
import { colors, gradients, HEADER_HEIGHT, type Color } from '../tokens';

interface Tone {
  ground?: Color;
  /** The colour of its head, and how far that reaches below the bar. */
  head?: string;
  reach?: number;
  /** Of the words in the bar. */
  color?: Color;
}

const TONES = {
  white: { ground: 'card' },
  coral: { head: gradients.shop[0], reach: 88, color: 'onAccent' },
  accent: { ground: 'card', head: colors.accent, color: 'onAccent' },
  ink: { head: colors.ink, reach: 140, color: 'onInk' },
  entrance: { head: colors.ink, reach: 428, color: 'onInk' },
  /** For films and the camera. */
  dark: { ground: 'darkroom', color: 'onDark' },
} satisfies Record<string, Tone>;

/** How a page begins. */
export interface Look {
  /** Where it isn't paper. */
  tone?: ToneName | ((params: Params) => ToneName | undefined);
  /** What its bar says, if that isn't its title; some say it by what they are opened with. */
  heading?: string | ((params: Params) => unknown);
  /** Its title is larger, as on a coloured head: that comes with what it shows. */
  large?: boolean;
  /** A second line will stand under it. */
  noted?: boolean;
}

type ToneName = keyof typeof TONES;
type Params = Record<string, unknown>;

interface Props {
  look?: Look;
  isTab?: boolean;
  params?: object;
  /** Instead of what comes: why it doesn't. */
  children?: React.ReactNode;
}

/** Until then nobody asks themselves whether anything comes. */
const PATIENCE_MS = 2000;

/**
 * Stands there until the code of a screen has come: its ground and its bar, which stay. What the page is made of, it alone
 * knows, and it is there in less than a glance as a rule.
 */
export function Beginning({ look: { tone: itsTone, heading, large, noted } = {}, isTab, params, children }: Props) {
  const { top } = useSafeAreaInsets();
  const given = { ...params };
  const tone = typeof itsTone === 'function' ? itsTone(given) : itsTone;
  const { ground, head, reach, color }: Tone = (!children && tone && TONES[tone]) || {};
  const title = readText(typeof heading === 'function' ? heading(given) : heading);
  return (
    <Screen
      ground={ground}
      header={
        <>
          {!children && tone === 'dark' && <LoadingOnDark />}
          <View style={{ backgroundColor: head, paddingBottom: reach }}>
            {color && <LightStatusBar />}
            {!isTab ? (
              <ScreenHeader clear color={color} large={large} title={title} note={noted ? '\u00A0' : undefined} />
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
          <Appear delayMs={PATIENCE_MS} style={styles.loading}>
            <Loading />
          </Appear>
        ))}
    </Screen>
  );
}

const styles = StyleSheet.create({ loading: { flexGrow: 1 } });
