/*
 * Combines a map, a search field and a list of places, whose shared state lives in `useMapPicker`.
 * The permission hook decides whether the map is shown and tells the picker whether it may locate
 * the user. The picker moves the camera through a callback, and its selected place becomes the
 * marker. The list shows search results if there are any and nearby places otherwise; the button
 * in the header confirms.
 */
import { useRef } from 'react';
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../components/base/AppText';
import { Button } from '../../components/controls/Button';
import { SearchField } from '../../components/controls/SearchField';
import { LoadableText } from '../../components/page/LoadableText';
import { PageScrollView } from '../../components/page/PageScrollView';
import { ErrorCard, ErrorState } from '../../components/page/PageState';
import { Screen } from '../../components/page/Screen';
import { ScreenHeader } from '../../components/page/ScreenHeader';
import { Skeleton, SkeletonBlock, TextRowsSkeleton } from '../../components/page/Skeleton';
import { colors, space } from '../../components/tokens';
import { useResultCountAnnouncement } from '../../hooks/useResultCountAnnouncement';
import { MapView, type MapViewHandle } from '../../platform/map/MapView';
import type { Coordinates } from '../../services/location/coordinates';
import { useParams } from '../../services/navigation/useParams';
import type { PlaceEntry } from './nearbyPlaces';
import { PlaceRow } from './PlaceRow';
import { useMapPicker, type PickerFailure } from './useMapPicker';
import { useRequestLocationPermission } from './useRequestLocationPermission';

/**
 * Used for the first view and for each later move, so a move also brings the map back to this zoom
 * if the user has changed it.
 */
const ZOOM = 17;
const INITIAL_CAMERA = { target: { latitude: 39.9042, longitude: 116.4074 }, zoom: ZOOM };

/**
 * Does nothing while there is no map, which is the case until the permission is granted.
 */
const moveAmapCamera = (map: MapViewHandle | null, target: Coordinates, durationMs = 500) =>
  map?.moveCamera(target, ZOOM, durationMs);

/** Lets the user pick a place on a map: their own position, a place near it, or one that they search for. */
export function MapPicker() {
  const { title, compactListLabels, within } = useParams('MapPicker');
  const { permission, askAgain, handleRefusal } = useRequestLocationPermission();
  const map = useRef<MapViewHandle>(null);
  // `compact` is true only if the parameter is exactly true, so leaving it out means false. A
  // refusal that the picker meets goes back to the permission hook, which keeps the two in step.
  const picker = useMapPicker({
    compact: compactListLabels === true,
    within,
    isPermitted: permission === 'granted',
    onPermissionRefused: handleRefusal,
    // Reads the ref at the time of the move, not of the render, because the map may mount later
    // than this callback is made.
    onMove: (target) => moveAmapCamera(map.current, target),
  });
  // Shown only if the picker has no failure of its own, which goes first below. Its retry asks for
  // the permission again.
  const refused: PickerFailure = { title: '未授予定位权限', message: '可以重试，或在上方搜索地点', retry: askAgain };

  // There are three states: granted shows the map, refused removes it and leaves its room to the
  // list, and anything else shows a block of the same height, so that the list doesn't jump when
  // the map arrives.
  return (
    <Screen
      scroll={false}
      background="card"
      header={
        <ScreenHeader
          transparent
          title={title?.trim() || '选择位置'}
          right={<Button label="确定" size="head" onPress={picker.confirm} />}
        />
      }
    >
      <View style={styles.search}>
        <SearchField placeholder="搜索小区、写字楼、街道" value={picker.text} onChangeText={picker.changeText} />
      </View>
      {permission !== 'refused' && (
        <View style={styles.map}>
          {permission === 'granted' ? (
            <MapView ref={map} initialCamera={INITIAL_CAMERA} marker={picker.selected?.location} style={styles.fill} />
          ) : (
            <Skeleton label="等待定位权限...">
              <SkeletonBlock onPage width="100%" height={MAP_HEIGHT} borderRadius={0} />
            </Skeleton>
          )}
        </View>
      )}
      <PlaceList {...picker} failure={picker.failure ?? (permission === 'refused' ? refused : undefined)} />
    </Screen>
  );
}

function PlaceList(picker: ReturnType<typeof useMapPicker>) {
  const { locating, searching, failure, results, nearby, selected, select, chooseResult } = picker;
  // Undefined stands for "nothing to announce": during a search the old count would be wrong, and
  // with no results the list shows nearby places instead.
  useResultCountAnnouncement(picker.text, searching || results.length === 0 ? undefined : results.length);
  if (searching) {
    return (
      <View style={styles.list}>
        <TextRowsSkeleton />
      </View>
    );
  }
  // Results replace the nearby places completely. With 3 results there are 3 rows without title,
  // distance or check mark; with 0 the nearby places come back, even if there is text in the
  // search field.
  const found = results.length > 0;
  const places = found ? results : nearby;
  // With nothing to list, a failure fills the whole area, and without one a skeleton tells that
  // locating is still under way. If there are places, the failure becomes a card above them and
  // they stay usable.
  if (places.length === 0) {
    if (failure) return <ErrorState title={failure.title} message={failure.message} onRetry={failure.retry} />;
    return (
      <View style={styles.list}>
        <LoadableText kind="title" style={styles.title}>
          {undefined}
        </LoadableText>
        <TextRowsSkeleton label={locating ? '定位中...' : '等待定位...'} />
      </View>
    );
  }
  // The check mark depends on `entry === selected`, so the selected place has to be the very
  // object from `nearby`; an equal copy wouldn't be marked. A tap goes to `chooseResult` or to
  // `select`, depending on which list is shown.
  return (
    <PageScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={styles.list}>
      {failure && <ErrorCard message={failure.message} onRetry={failure.retry} />}
      {!found && (
        <AppText kind="title" accessibilityRole="header" style={styles.title}>
          附近地址
        </AppText>
      )}
      {places.map((entry, index) => (
        <View key={keyOf(entry)}>
          {index > 0 && <View style={styles.line} />}
          <PlaceRow
            name={entry.name}
            note={entry.address}
            distance={found ? undefined : entry.distance}
            selected={!found && entry === selected}
            onPress={() => (found ? chooseResult(entry) : select(entry))}
          />
        </View>
      ))}
    </PageScrollView>
  );
}

/**
 * The name alone wouldn't do, as branches of a shop may share it; the coordinates tell them apart.
 */
const keyOf = ({ name, location }: PlaceEntry) => `${name}${location.latitude}${location.longitude}`;

/**
 * Shared by the map's frame and its placeholder. It has to be defined before `styles`, which reads
 * it when the module loads.
 */
const MAP_HEIGHT = 250;

const styles = StyleSheet.create({
  search: { flexDirection: 'row', paddingTop: space.s, paddingHorizontal: space.l, paddingBottom: space.m },
  map: { height: MAP_HEIGHT, backgroundColor: colors.background },
  fill: { flex: 1 },
  list: { paddingTop: space.s, paddingBottom: space.xxl },
  title: { paddingTop: space.s, paddingHorizontal: space.l, paddingBottom: space.s },
  line: { height: 1, marginHorizontal: space.l, backgroundColor: colors.line },
});
