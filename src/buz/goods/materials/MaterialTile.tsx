/*
 * Draws one image as a square picture with a selection overlay, a title and a small corner button.
 * Whether `favorite` is set decides the rest: with it, the tile carries badges, lays the title
 * over the foot of the picture and lets its button toggle the favorite; without it, the title
 * stands below the picture and the button deletes. Selection and favorite state come in as props,
 * and taps go out through `onPress` and `onAction`, so the parent has to pass new props before the
 * tile looks different. The tile itself only tracks whether its action is running.
 */
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { Gradient } from '../../../components/base/Gradient';
import { Picture } from '../../../components/base/Picture';
import { Touchable } from '../../../components/base/Touchable';
import { Pill } from '../../../components/controls/Badge';
import { IconButton } from '../../../components/controls/IconButton';
import { Icon } from '../../../components/icons/Icon';
import { colors, radius, space } from '../../../components/tokens';
import { useOneAtATime } from '../../../hooks/useOneAtATime';
import type { MaterialItem } from './materialItem';

interface Props {
  item: MaterialItem;
  /** Undefined if the user can't select images. */
  selected?: boolean;
  onPress: () => void;
  /** Only set for public images. `isFavorite` is undefined until it is known. */
  favorite?: { isFavorite?: boolean };
  /**
   * For a public image: adds it to the favorites, or removes it from them. For one of the merchant's own images:
   * deletes it.
   */
  onAction: () => Promise<void>;
}

export function MaterialTile({ item, selected, onPress, favorite, onAction }: Props) {
  // The corner button sends its action through `run` and is disabled while `busy` is set, so a
  // slow request can't be started again by a second tap.
  const { busy, run } = useOneAtATime();
  const { title } = item;
  // Gives untitled images a name for accessibility labels: with an empty title, the delete button
  // is labelled 删除图片. Visible captions test `title` instead, so they are left out rather than
  // filled with this substitute.
  const name = title || '图片';
  // `as const` keeps the icon names as literal types instead of widening them to `string`. A
  // favorite titled 海报 gets the label 取消收藏海报, and an own image 删除海报.
  const action = favorite
    ? ({ name: 'xshoucang', label: `${favorite.isFavorite ? '取消收藏' : '收藏'}${name}` } as const)
    : ({ name: 'xshanchu', label: `删除${name}` } as const);
  // `selected` has three cases: undefined makes the picture a disabled image, false a button, and
  // true adds the tick. The corner button is a sibling of the `Touchable`, so it still works when
  // the picture is disabled. It is left out while `isFavorite` is undefined, because a tap
  // couldn't tell whether to add or to remove.
  return (
    <View style={styles.cell}>
      <View>
        <Touchable
          accessibilityRole={selected === undefined ? 'image' : 'button'}
          accessibilityLabel={name}
          selected={selected}
          disabled={selected === undefined}
          style={styles.tile}
          onPress={onPress}
        >
          <Picture uri={item.url} style={styles.picture} />
          {selected && (
            <View style={styles.chosen}>
              <View style={styles.tick}>
                <Icon name="check" size={28} color="onAccent" strokeWidth={2.5} />
              </View>
            </View>
          )}
          {favorite && title !== '' && (
            <Gradient name="photoFoot" style={styles.foot}>
              <AppText kind="small" strong color="onAccent" numberOfLines={2}>
                {title}
              </AppText>
            </Gradient>
          )}
        </Touchable>
        {favorite && (
          <View pointerEvents="none" style={styles.badges}>
            <Pill small label="公共" />
            {favorite.isFavorite && <Pill small tone="bright" label="已收藏" />}
          </View>
        )}
        {(!favorite || favorite.isFavorite !== undefined) && (
          <IconButton
            onPicture
            size={18}
            visibleSize={ACTION_BUTTON_SIZE}
            {...action}
            filled={favorite?.isFavorite}
            color={favorite?.isFavorite ? 'gold' : undefined}
            aria-busy={busy}
            disabled={busy}
            style={styles.action}
            onPress={() => void run(onAction)}
          />
        )}
      </View>
      {!favorite && title !== '' && (
        <AppText kind="small" numberOfLines={2} style={styles.title}>
          {title}
        </AppText>
      )}
    </View>
  );
}

/**
 * Has to stay above `styles`, which reads it while the module loads. The component reads it only
 * when it renders.
 */
const ACTION_BUTTON_SIZE = 32;

const styles = StyleSheet.create({
  cell: { gap: space.xs, paddingHorizontal: space.s, paddingBottom: space.m },
  tile: { aspectRatio: 1, overflow: 'hidden', borderRadius: radius.m },
  picture: { width: '100%', height: '100%' },
  foot: {
    position: 'absolute',
    left: 0,
    right: 0,
    bottom: 0,
    paddingTop: space.xl,
    paddingHorizontal: space.m,
    paddingBottom: space.s,
  },
  chosen: {
    ...StyleSheet.absoluteFill,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 3,
    borderRadius: radius.m,
    borderColor: colors.accent,
    backgroundColor: colors.selectedOverlay,
  },
  tick: {
    width: 48,
    height: 48,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.full,
    backgroundColor: colors.accent,
  },
  badges: { position: 'absolute', left: space.s, top: space.s, flexDirection: 'row', gap: space.xs },
  action: { position: 'absolute', right: 6, top: 6, width: ACTION_BUTTON_SIZE, height: ACTION_BUTTON_SIZE },
  title: { paddingHorizontal: space.xs },
});
