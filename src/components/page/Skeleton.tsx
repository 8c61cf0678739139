import { StyleSheet, View, type DimensionValue } from 'react-native';

import { Card } from '../base/Card';
import { colors, numberTypography, radius, space, typography, type Color } from '../tokens';
import { PulseAnimation } from './PulseAnimation';

interface BlockProps {
  width: DimensionValue;
  height: number;
  borderRadius?: number;
  /** Darker, for a skeleton directly on the page's background instead of a white card. */
  onPage?: boolean;
}

/** Grey shape in the place of a text, an image or a button that is loading. */
export const SkeletonBlock = ({ width, height, borderRadius = 6, onPage }: BlockProps) => (
  <View
    style={{
      width,
      height,
      maxWidth: '100%',
      borderRadius,
      backgroundColor: onPage ? colors.sunken : colors.skeleton,
    }}
  />
);

interface NumberProps {
  size: keyof typeof numberTypography;
  /** Expected width of the number, as a multiple of its font size. */
  widthFactor?: number;
  /** Text colour of the number. The skeleton uses it almost transparently, so that it fits any background. */
  color: Color;
}

/** Skeleton for a single number within a text that is already visible. */
export const NumberSkeleton = ({ size, widthFactor = 2.5, color }: NumberProps) => {
  const { fontSize, lineHeight } = numberTypography[size];
  const shape = { width: widthFactor * fontSize, height: 0.7 * fontSize, backgroundColor: colors[color] };
  return (
    <View accessibilityRole="progressbar" accessibilityLabel="加载中" style={[styles.figure, { height: lineHeight }]}>
      <PulseAnimation>
        <View style={[styles.digits, shape]} />
      </PulseAnimation>
    </View>
  );
};

/** Makes the shapes inside it pulse, and tells screen readers that content is loading. */
export const Skeleton = ({ label = '加载中', children }: { label?: string; children: React.ReactNode }) => (
  <View accessibilityRole="progressbar" accessibilityLabel={label}>
    <PulseAnimation>{children}</PulseAnimation>
  </View>
);

/** Each further row is fainter, because the number of rows isn't known yet. */
const ROW_OPACITIES = [1, 0.8, 0.6, 0.4];

interface BlocksProps {
  /** Height of each card, field or button, from top to bottom. */
  heights: number[];
  gap?: number;
  label?: string;
}

/** Skeleton for a page that no other skeleton fits: one block for each card, field or button. */
export const BlocksSkeleton = ({ heights, gap = space.l, label }: BlocksProps) => (
  <Skeleton label={label}>
    <View style={{ gap }}>
      {heights.map((height, index) => (
        <View key={index} style={{ opacity: ROW_OPACITIES[index] }}>
          <SkeletonBlock onPage width="100%" height={height} borderRadius={Math.min(radius.l, height / 2)} />
        </View>
      ))}
    </View>
  </Skeleton>
);

/**
 * Skeleton for rows with an avatar, such as messages. With `withImages`, for rows with a larger image, such as
 * products.
 */
export const ListSkeleton = ({ withImages, label }: { withImages?: boolean; label?: string }) => (
  <Skeleton label={label}>
    <Card unpadded style={[styles.rows, !withImages && styles.inCard]}>
      {ROW_OPACITIES.map((opacity, index) => (
        <View key={opacity} style={[styles.row, withImages && styles.tall, { opacity }]}>
          {withImages ? (
            <SkeletonBlock width={80} height={80} borderRadius={radius.m} />
          ) : (
            <SkeletonBlock width={44} height={44} borderRadius={22} />
          )}
          <View style={styles.text}>
            <SkeletonBlock width={[120, 88, 136, 104][index]!} height={16} />
            <SkeletonBlock width={[184, 152, 200, 128][index]!} height={12} />
          </View>
          <SkeletonBlock width={40} height={12} />
        </View>
      ))}
    </Card>
  </Skeleton>
);

/**
 * Skeleton for cards with an image, such as orders. Use `withMargins` if the list that replaces it has its own margins.
 */
export const CardsSkeleton = ({ withMargins }: { withMargins?: boolean }) => (
  <Skeleton>
    <View style={[styles.cards, withMargins && styles.list]}>
      {[1, 0.7, 0.4].map((opacity) => (
        <Card key={opacity} style={[styles.card, { opacity }]}>
          <View style={styles.ends}>
            <SkeletonBlock width={136} height={20} borderRadius={radius.s} />
            <SkeletonBlock width={44} height={16} />
          </View>
          <View style={styles.object}>
            <SkeletonBlock width={72} height={72} borderRadius={radius.m} />
            <View style={[styles.text, styles.card]}>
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

/** Skeleton for fields with labels above them, on a white page. */
export const FormSkeleton = ({ fields = 4, label }: { fields?: number; label?: string }) => (
  <Skeleton label={label}>
    <View style={styles.fields}>
      {[64, 48, 80, 56].slice(0, fields).map((width, index) => (
        <View key={width} style={[styles.field, { opacity: ROW_OPACITIES[index] }]}>
          <View style={styles.name}>
            <SkeletonBlock onPage width={width} height={16} />
          </View>
          <SkeletonBlock onPage width="100%" height={52} borderRadius={radius.m} />
        </View>
      ))}
    </View>
  </Skeleton>
);

/**
 * Skeleton for rows with two lines of text, such as search results on a map. The rows are as wide as the page, which
 * must be white.
 */
export const TextRowsSkeleton = ({ label }: { label?: string }) => (
  <Skeleton label={label}>
    {ROW_OPACITIES.map((opacity, index) => (
      <View key={opacity} style={[styles.lines, styles.place, { opacity }]}>
        <SkeletonBlock width={[112, 88, 128, 96][index]!} height={16} />
        <SkeletonBlock width={[216, 184, 232, 160][index]!} height={12} />
      </View>
    ))}
  </Skeleton>
);

/** Skeleton for short rows in two cards with a title, such as settings. */
export const SettingsSkeleton = () => (
  <Skeleton>
    <View style={styles.form}>
      {[1, 0.6].map((opacity) => (
        <View key={opacity} style={[styles.field, { opacity }]}>
          <SkeletonBlock onPage width={72} height={20} />
          <Card unpadded style={styles.inCard}>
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

export const ArticleSkeleton = () => (
  <Skeleton>
    <View style={styles.detail}>
      <SkeletonBlock width={216} height={28} borderRadius={radius.s} />
      {ROW_OPACITIES.map((opacity) => (
        <View key={opacity} style={[styles.lines, { opacity }]}>
          <SkeletonBlock width="100%" height={14} />
          <SkeletonBlock width="100%" height={14} />
          <SkeletonBlock width="64%" height={14} />
        </View>
      ))}
    </View>
  </Skeleton>
);

/**
 * Skeleton for the page of one product or record: image, name and details. Use `withMargins` if the page has no margins
 * of its own.
 */
export const DetailSkeleton = ({ withMargins }: { withMargins?: boolean }) => (
  <Skeleton>
    <View style={[styles.detail, withMargins && styles.margins]}>
      <SkeletonBlock width="100%" height={200} borderRadius={radius.l} onPage />
      <View style={styles.card}>
        <SkeletonBlock width={216} height={28} borderRadius={radius.s} onPage />
        <SkeletonBlock width={136} height={16} onPage />
      </View>
      <Card unpadded style={[styles.rows, styles.inCard, { opacity: 0.75 }]}>
        {[72, 148, 104].map((width) => (
          <View key={width} style={[styles.ends, styles.fact]}>
            <SkeletonBlock width={64} height={14} />
            <SkeletonBlock width={width} height={14} />
          </View>
        ))}
      </Card>
      <View style={{ opacity: 0.5 }}>
        <SkeletonBlock width="100%" height={52} borderRadius={26} onPage />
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
  text: { flex: 1, gap: space.s },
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
