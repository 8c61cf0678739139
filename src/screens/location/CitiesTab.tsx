/*
 * Shows the cities of a catalogue that the parent loads and hands down; the tab itself fetches
 * only the recently chosen ones. Without a query it lists recent cities, popular cities and then
 * one group for each letter, beside an alphabet index. Each group reports its offset when it is
 * laid out, and the index scrolls to that offset. With a query, search results take the place of
 * the recent cities, the groups and the index, while the popular cities stay. A choice leaves
 * through the two callbacks.
 */
import { useDeferredValue, useEffect, useRef, useState } from 'react';
import { StyleSheet, View, type ScrollViewInstance } from 'react-native';

import type { AreaItem, CityItem } from '../../api/base/cities';
import { AppText } from '../../components/base/AppText';
import { NumberText } from '../../components/base/NumberText';
import { AlphabetIndex } from '../../components/lists/AlphabetIndex';
import { Section } from '../../components/lists/ListRow';
import { SpacedSections } from '../../components/lists/SpacedSections';
import { PageScrollView } from '../../components/page/PageScrollView';
import { ErrorCard, ErrorState } from '../../components/page/PageState';
import { SettingsSkeleton, TextRowsSkeleton } from '../../components/page/Skeleton';
import { MIN_TOUCH_SIZE, space } from '../../components/tokens';
import { useResultCountAnnouncement } from '../../hooks/useResultCountAnnouncement';
import { cityName, recentCities } from '../../services/location/recentPlaces';
import { CityGrid } from './CityGrid';
import { groupCitiesByLetter, searchCitiesAndDistricts } from './cityGroups';
import { PlaceRow } from './PlaceRow';
import type { CityCatalogue } from './useCityCatalogue';

/**
 * An empty `query` means that nobody is searching, and it alone switches between the two layouts.
 * CitySelect trims the text before, so that spaces alone don't count as a search.
 */
interface Props {
  catalogue: CityCatalogue;
  query: string;
  onChooseCity: (city: CityItem) => void;
  onChooseDistrict: (district: AreaItem) => void;
}

/** Lists all cities where the app is available, by first letter. The search also finds districts. */
export function CitiesTab({ catalogue, query, onChooseCity, onChooseDistrict }: Props) {
  const { hotCities, cities, loading, error, fetchCities } = catalogue;
  const list = useRef<ScrollViewInstance>(null);
  // The y offset of each letter's group within the scrolled content. It is a ref, since measuring
  // a group shouldn't render the list again.
  const positions = useRef<Record<string, number>>({});
  const [recents, setRecents] = useState<CityItem[]>([]);
  // Read once, when the tab mounts. Until the answer comes `recents` is empty, and CityGrid draws
  // nothing for an empty list.
  useEffect(() => {
    void recentCities.read().then(setRecents);
  }, []);
  // Render the page without cities first, so that it opens at once. The long list follows right after.
  const deferredCities = useDeferredValue(cities, cities.slice(0, 0));
  // Letters are compared by their character codes, so "A" comes before "B". `toSorted` returns a
  // new array and leaves the grouped one as it is.
  const groups = groupCitiesByLetter(deferredCities).toSorted((a, b) => (a.letter < b.letter ? -1 : 1));

  // Searches the full `cities`, not the deferred ones, so that a search doesn't miss cities that
  // the long list has yet to render.
  const found = searchCitiesAndDistricts(query, cities, catalogue.districts);
  // The count is held back until the districts are there, as it would otherwise be too low: with 2
  // cities and 3 districts it goes from undefined to 5, without stopping at 2.
  const isFound = query !== '' && !catalogue.areDistrictsLoading;
  const toTop = useResultCountAnnouncement(query, isFound ? found.cities.length + found.districts.length : undefined);

  // The early returns stand below all hooks, because React needs the same hooks in the same order
  // at each render.
  if (loading) {
    return (
      <View style={styles.list}>
        <SettingsSkeleton />
      </View>
    );
  }
  if (error) return <ErrorState message={error} onRetry={fetchCities} />;
  return (
    <View style={styles.tab}>
      <PageScrollView
        ref={(page) => {
          // One callback feeds two users of the scroll view: the ref for the alphabet index and
          // the hook that announces the results. Both get null when the view unmounts.
          list.current = page;
          toTop(page);
        }}
        keyboardShouldPersistTaps="handled"
        showsVerticalScrollIndicator={false}
        contentContainerStyle={[styles.list, !query && styles.besideIndex]}
      >
        {!query && <CityGrid title="最近选择" cities={recents} onChoose={onChooseCity} />}
        <CityGrid title="热门城市" cities={hotCities} onChoose={onChooseCity} />
        {query ? (
          <SearchResults
            {...found}
            catalogue={catalogue}
            onChooseCity={onChooseCity}
            onChooseDistrict={onChooseDistrict}
          />
        ) : (
          groups.map((group) => (
            <View
              key={group.letter}
              style={styles.group}
              onLayout={({ nativeEvent }) => void (positions.current[group.letter] = nativeEvent.layout.y)}
            >
              <NumberText size="xs" color="accentText" accessibilityRole="header" style={styles.letter}>
                {group.letter}
              </NumberText>
              <Section>
                {group.cities.map((city) => (
                  <PlaceRow key={city.id} name={cityName(city)} onPress={() => onChooseCity(city)} />
                ))}
              </Section>
            </View>
          ))
        )}
      </PageScrollView>
      {!query && (
        <AlphabetIndex
          showsFullAlphabet
          letters={groups.map(({ letter }) => letter)}
          onPress={(letter) => list.current?.scrollTo({ y: positions.current[letter], animated: true })}
        />
      )}
    </View>
  );
}

/**
 * `query` is left out because the parent has already searched; `cities` and `districts` are what
 * it found.
 */
interface ResultsProps extends Omit<Props, 'query'> {
  cities: CityItem[];
  districts: AreaItem[];
}

/**
 * Cities come first and stay usable while the districts are still loading or have failed, as the
 * skeleton and the error card go below them. "Nothing found" has to wait until the districts are
 * loaded without an error, since before that a match may still turn up.
 */
function SearchResults({ cities, districts, catalogue, onChooseCity, onChooseDistrict }: ResultsProps) {
  const { areDistrictsLoading, districtsError, fetchDistricts } = catalogue;
  return (
    <SpacedSections>
      <Section title="搜索结果">
        {cities.map((city) => (
          <PlaceRow key={city.id} name={cityName(city)} onPress={() => onChooseCity(city)} />
        ))}
        {districts.map((district) => (
          <PlaceRow
            key={district.id}
            name={district.name}
            note={district.city_short || district.city_name}
            onPress={() => onChooseDistrict(district)}
          />
        ))}
        {areDistrictsLoading && <TextRowsSkeleton />}
        {districtsError && (
          <ErrorCard message={`区县未能加载：${districtsError}`} onRetry={() => void fetchDistricts()} />
        )}
        {!areDistrictsLoading && !districtsError && cities.length + districts.length === 0 && (
          <AppText color="textSoft" center style={styles.nothing}>
            未找到相关城市或区县
          </AppText>
        )}
      </Section>
    </SpacedSections>
  );
}

/**
 * The negative margin of `group` takes back part of the `list` gap, so that letters stand closer
 * together than the other sections. `besideIndex` overrides the right padding to keep rows clear
 * of the alphabet index, and is applied only while that index is shown.
 */
const styles = StyleSheet.create({
  tab: { flex: 1 },
  list: { gap: space.xl, paddingTop: space.xs, paddingHorizontal: space.l, paddingBottom: space.xxl },
  group: { marginTop: -space.m },
  letter: { lineHeight: 32 },
  besideIndex: { paddingRight: MIN_TOUCH_SIZE },
  nothing: { padding: space.xxl },
});
