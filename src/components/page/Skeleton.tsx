import { StyleSheet, View, type DimensionValue } from 'react-native';

import { Card } from '../base/Card';
import { colors, figures, radius, space, typography, type Color } from '../tokens';
import { PulseAnimation } from './PulseAnimation';

interface BoneProps {
  width: DimensionValue;
  height: number;
  corner?: number;
  /** On the page's ground, which is darker than a card. */
  onGround?: boolean;
}

/** The pale shape of a word, a picture or a button that is on its way. */
export const SkeletonBlock = ({ width, height, corner = 6, onGround }: BoneProps) => (
  <View
    style={{
      width,
      height,
      maxWidth: '100%',
      borderRadius: corner,
      backgroundColor: onGround ? colors.sunken : colors.skeleton,
    }}
  />
);

interface FigureProps {
  size: keyof typeof figures;
  /** As many of its own heights as the figure is likely to be wide. */
  wide?: number;
  /** Of the figure, which the shape is a breath of: it stands on any ground. */
  color: Color;
}

/** The pale shape of one figure among words that are there. */
export const NumberSkeleton = ({ size, wide = 2.5, color }: FigureProps) => {
  const { fontSize, lineHeight } = figures[size];
  const shape = { width: wide * fontSize, height: 0.7 * fontSize, backgroundColor: colors[color] };
  return (
    <View accessibilityRole="progressbar" accessibilityLabel="加载中" style={[styles.figure, { height: lineHeight }]}>
      <PulseAnimation>
        <View style={[styles.digits, shape]} />
      </PulseAnimation>
    </View>
  );
};

/** Around pale shapes: they breathe, and those who hear the screen are told that it loads. */
export const Skeleton = ({ label = '加载中', children }: { label?: string; children: React.ReactNode }) => (
  <View accessibilityRole="progressbar" accessibilityLabel={label}>
    <PulseAnimation>{children}</PulseAnimation>
  </View>
);

/** Further shapes are fainter: nobody knows how many will come. */
const FADING = [1, 0.8, 0.6, 0.4];

interface PartsProps {
  /** Of each card, field or button, from the top. */
  heights: number[];
  gap?: number;
  label?: string;
}

/** The parts of a page of another kind, as high as they will be. */
export const BlocksSkeleton = ({ heights, gap = space.l, label }: PartsProps) => (
  <Skeleton label={label}>
    <View style={{ gap }}>
      {heights.map((height, index) => (
        <View key={index} style={{ opacity: FADING[index] }}>
          <SkeletonBlock onGround width="100%" height={height} corner={Math.min(radius.l, height / 2)} />
        </View>
      ))}
    </View>
  </Skeleton>
);

/** Rows of people, messages or records; with `pictures`, of things that lead with one. */
export const ListSkeleton = ({ pictures, label }: { pictures?: boolean; label?: string }) => (
  <Skeleton label={label}>
    <Card flush style={[styles.rows, !pictures && styles.inCard]}>
      {FADING.map((opacity, index) => (
        <View key={opacity} style={[styles.row, pictures && styles.tall, { opacity }]}>
          {pictures ? (
            <SkeletonBlock width={80} height={80} corner={radius.m} />
          ) : (
            <SkeletonBlock width={44} height={44} corner={22} />
          )}
          <View style={styles.words}>
            <SkeletonBlock width={[120, 88, 136, 104][index]!} height={16} />
            <SkeletonBlock width={[184, 152, 200, 128][index]!} height={12} />
          </View>
          <SkeletonBlock width={40} height={12} />
        </View>
      ))}
    </Card>
  </Skeleton>
);

/** Cards with a picture: orders, products, applications. `flush` where a list with its own margins will come. */
export const CardsSkeleton = ({ flush }: { flush?: boolean }) => (
  <Skeleton>
    <View style={[styles.cards, flush && styles.list]}>
      {[1, 0.7, 0.4].map((opacity) => (
        <Card key={opacity} style={[styles.card, { opacity }]}>
          <View style={styles.ends}>
            <SkeletonBlock width={136} height={20} corner={radius.s} />
            <SkeletonBlock width={44} height={16} />
          </View>
          <View style={styles.object}>
            <SkeletonBlock width={72} height={72} corner={radius.m} />
            <View style={[styles.words, styles.card]}>
              <SkeletonBlock width={168} height={16} />
              <SkeletonBlock width={88} height={12} />
              <SkeletonBlock width={56} height={16} />
            </View>
          </View>
        </Card>
      ))}
    </View>
  </Skeleton>
);

/** Fields with their names over them, on a white page. */
export const FormSkeleton = ({ fields = 4, label }: { fields?: number; label?: string }) => (
  <Skeleton label={label}>
    <View style={styles.fields}>
      {[64, 48, 80, 56].slice(0, fields).map((width, index) => (
        <View key={width} style={[styles.field, { opacity: FADING[index] }]}>
          <View style={styles.name}>
            <SkeletonBlock onGround width={width} height={16} />
          </View>
          <SkeletonBlock onGround width="100%" height={52} corner={radius.m} />
        </View>
      ))}
    </View>
  </Skeleton>
);

/** Rows of two lines of words, such as places, up to the edges of a white page. */
export const TextRowsSkeleton = ({ label }: { label?: string }) => (
  <Skeleton label={label}>
    {FADING.map((opacity, index) => (
      <View key={opacity} style={[styles.lines, styles.place, { opacity }]}>
        <SkeletonBlock width={[112, 88, 128, 96][index]!} height={16} />
        <SkeletonBlock width={[216, 184, 232, 160][index]!} height={12} />
      </View>
    ))}
  </Skeleton>
);

/** Settings and other short rows, in two cards that have a name. */
export const SettingsSkeleton = () => (
  <Skeleton>
    <View style={styles.form}>
      {[1, 0.6].map((opacity) => (
        <View key={opacity} style={[styles.field, { opacity }]}>
          <SkeletonBlock onGround width={72} height={20} />
          <Card flush style={styles.inCard}>
            {[96, 72, 112].map((width) => (
              <View key={width} style={[styles.ends, styles.setting]}>
                <SkeletonBlock width={width} height={16} />
                <SkeletonBlock width={40} height={12} />
              </View>
            ))}
          </Card>
        </View>
      ))}
    </View>
  </Skeleton>
);

/** A text: its title, and paragraphs of some lines each. */
export const ArticleSkeleton = () => (
  <Skeleton>
    <View style={styles.detail}>
      <SkeletonBlock width={216} height={28} corner={radius.s} />
      {FADING.map((opacity) => (
        <View key={opacity} style={[styles.lines, { opacity }]}>
          <SkeletonBlock width="100%" height={14} />
          <SkeletonBlock width="100%" height={14} />
          <SkeletonBlock width="64%" height={14} />
        </View>
      ))}
    </View>
  </Skeleton>
);

/** One object: its picture, its name and its facts. `flush` where the page has no margins of its own. */
export const DetailSkeleton = ({ flush }: { flush?: boolean }) => (
  <Skeleton>
    <View style={[styles.detail, flush && styles.margins]}>
      <SkeletonBlock width="100%" height={200} corner={radius.l} onGround />
      <View style={styles.card}>
        <SkeletonBlock width={216} height={28} corner={radius.s} onGround />
        <SkeletonBlock width={136} height={16} onGround />
      </View>
      <Card flush style={[styles.rows, styles.inCard, { opacity: 0.75 }]}>
        {[72, 148, 104].map((width) => (
          <View key={width} style={[styles.ends, styles.fact]}>
            <SkeletonBlock width={64} height={14} />
            <SkeletonBlock width={width} height={14} />
          </View>
        ))}
      </Card>
      <View style={{ opacity: 0.5 }}>
        <SkeletonBlock width="100%" height={52} corner={26} onGround />
      </View>
    </View>
  </Skeleton>
);

const styles = StyleSheet.create({
  figure: { justifyContent: 'center' },
  digits: { borderRadius: 6, opacity: 0.12 },
  rows: { paddingVertical: space.xs },
  inCard: { paddingHorizontal: space.l },
  row: { height: 64, flexDirection: 'row', alignItems: 'center', gap: space.m },
  tall: { height: 104 },
  words: { flex: 1, gap: space.s },
  lines: { gap: space.m, paddingVertical: space.xs },
  place: { height: 69, justifyContent: 'center', paddingHorizontal: space.l },
  cards: { gap: space.m },
  list: { paddingVertical: space.m, paddingHorizontal: space.l },
  card: { gap: space.m },
  ends: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  object: { flexDirection: 'row', alignItems: 'center', gap: space.m },
  fact: { height: 48 },
  setting: { height: 56 },
  form: { gap: space.xl },
  fields: { gap: space.l },
  name: { height: typography.body.lineHeight, justifyContent: 'center' },
  field: { gap: space.s },
  detail: { gap: space.l },
  margins: { paddingTop: space.s, paddingHorizontal: space.l },
});
