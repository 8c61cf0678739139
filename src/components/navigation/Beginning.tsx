import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { readText } from '../../api/core/fields';
import { LightStatusBar } from '../page/LightStatusBar';
import { LoadingInDark } from '../page/PageState';
import {
  Bone,
  Pale,
  PaleArticle,
  PaleCards,
  PaleDetail,
  PaleForm,
  PaleList,
  PaleParts,
  PaleSettings,
} from '../page/Pale';
import { PageTop, Screen } from '../page/Screen';
import { ScreenHeader } from '../page/ScreenHeader';
import { TabHeader } from '../page/TabHeader';
import { colors, gradients, HEADER_HEIGHT, radius, space, TOUCH_SIZE, type Color } from '../tokens';

/** What pages are made of, seen from afar. */
const PARTS = {
  cards: PaleCards,
  rows: PaleList,
  /** Rows that lead with a picture. */
  things: () => <PaleList pictures />,
  settings: PaleSettings,
  form: PaleForm,
  article: PaleArticle,
  detail: PaleDetail,
  /** Filters. */
  chips: () => (
    <Pale>
      <View style={styles.chips}>
        {[56, 72, 64].map((width) => (
          <Bone key={width} onGround width={width} height={32} corner={16} />
        ))}
      </View>
    </Pale>
  ),
  talk: () => (
    <Pale>
      <View style={styles.talk}>
        {[168, 208, 136, 184].map((width, index) => (
          <View key={width} style={index % 2 === 1 && styles.own}>
            <Bone onGround width={width} height={TOUCH_SIZE} corner={radius.m} />
          </View>
        ))}
      </View>
    </Pale>
  ),
  /** Who somebody is on the business side. */
  inkHead: () => <PageTop style={styles.inkHead} />,
  /** The pictures of something, up to the edges of the screen. */
  photo: () => <PageTop style={styles.photo} />,
};

interface Tone {
  ground?: Color;
  /** The colour of the bar, and how far it reaches down behind the first part. */
  bar?: string;
  reach?: number;
  /** Of the words in the bar. */
  color?: Color;
}

const TONES = {
  white: { ground: 'card' },
  coral: { bar: gradients.shop[0], reach: 96, color: 'onAccent' },
  accent: { ground: 'card', bar: colors.accent, color: 'onAccent' },
  ink: { bar: colors.ink, color: 'onInk' },
  entrance: { bar: colors.ink, reach: 436, color: 'onInk' },
  /** For films and the camera. */
  dark: { ground: 'darkroom', color: 'onDark' },
} satisfies Record<string, Tone>;

/** How a page begins. */
export interface Look {
  /** From the top; a number is the height of a part of another kind. */
  parts?: (keyof typeof PARTS | number)[];
  /** Where it isn't paper. */
  tone?: ToneName | ((params: Params) => ToneName | undefined);
  /** What its bar says, if that isn't its title; some say it by what they are opened with. */
  heading?: string | ((params: Params) => unknown);
}

type ToneName = keyof typeof TONES;
type Params = Record<string, unknown>;

interface Props {
  look: Look;
  isTab?: boolean;
  params?: object;
  /** Instead of what comes: why it doesn't. */
  children: React.ReactNode;
}

/** Stands there until the code of a screen has come: its bar, and pale shapes in the places of what it will show. */
export function Beginning({ look: { parts = [], tone: itsTone, heading }, isTab, params, children }: Props) {
  const { top } = useSafeAreaInsets();
  const given = { ...params };
  const tone = typeof itsTone === 'function' ? itsTone(given) : itsTone;
  const { ground, bar, reach, color }: Tone = (!children && tone && TONES[tone]) || {};
  const title = readText(typeof heading === 'function' ? heading(given) : heading);
  return (
    <Screen
      ground={ground}
      header={
        <>
          {!children && tone === 'dark' && <LoadingInDark />}
          <View style={[{ backgroundColor: bar }, !children && parts[0] === 'photo' && styles.over]}>
            {color && <LightStatusBar />}
            {!isTab ? (
              <ScreenHeader clear color={color} title={title} />
            ) : title ? (
              <TabHeader title={title} />
            ) : (
              <View style={{ height: top + HEADER_HEIGHT }} />
            )}
          </View>
        </>
      }
    >
      {reach && <PageTop style={{ height: reach, marginBottom: -reach - space.l, backgroundColor: bar }} />}
      {children ||
        parts.map((part, place) => {
          if (typeof part === 'number') {
            return (
              <View key={place} style={reach && place === 0 ? styles.sheet : undefined}>
                <PaleParts heights={[part]} />
              </View>
            );
          }
          const Part = PARTS[part];
          return <Part key={place} />;
        })}
    </Screen>
  );
}

const styles = StyleSheet.create({
  chips: { flexDirection: 'row', gap: space.s },
  talk: { gap: space.xl },
  own: { alignItems: 'flex-end' },
  inkHead: { height: 148, backgroundColor: colors.ink },
  photo: { aspectRatio: 1, backgroundColor: colors.sunken },
  over: { position: 'absolute', top: 0, left: 0, right: 0, zIndex: 1 },
  // Nothing of the head shows through it.
  sheet: { borderRadius: radius.l, backgroundColor: colors.background },
});
