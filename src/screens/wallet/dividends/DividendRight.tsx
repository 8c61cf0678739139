/*
 * Shows dividend orders with a row of region chips as filter. The region from the route sets the
 * first selection; afterwards the chips own it. Each selection flows into the request and into
 * `filterKey`, while the list page does the loading.
 */
import { useState } from 'react';

import { apiService } from '../../../api/ApiService';
import { readRows, readText } from '../../../api/core/fields';
import { AppText } from '../../../components/base/AppText';
import { Chip, ChipRow } from '../../../components/controls/Chip';
import { DividendRightListPage } from '../../../domains/money/DividendRightListPage';
import { useScreenData } from '../../../hooks/useScreenData';
import { useParams } from '../../../services/navigation/useParams';

/**
 * A local marker for "no filter". It becomes undefined in the request and an empty `filterKey`, so
 * the server doesn't see it.
 */
const ALL = 'all';

/** The user's orders that pay dividends, for all regions or for one. */
export function DividendRight() {
  const { regionId, regionName } = useParams('DividendRight');
  const openedFor = readText(regionId);
  const [region, setRegion] = useState(openedFor || ALL);
  const regions = useScreenData(apiService.getDividendRightRegionPools);
  // Leave out regions without an id, because the server can't filter by them.
  const pools = readRows(regions.data?.list).filter(({ id }) => readText(id) !== '');
  // Until the regions arrive, the name from the route fills the title. After that it is looked up
  // by the present selection, so "all" or an unknown region finds nothing and the title falls back
  // to '我的'.
  const known = regions.data ? pools.find(({ id }) => readText(id) === region)?.name : regionName;
  const poolName = readText(known) || '我的';

  // The title depends on how the screen was opened: without a region in the route it stays
  // undefined, whichever chip is pressed.
  return (
    <DividendRightListPage
      role="consumer"
      title={openedFor ? `${poolName}地区分红池订单` : undefined}
      load={(query) => apiService.getDividendRightDetail({ ...query, regionId: region === ALL ? undefined : region })}
      filterKey={region === ALL ? '' : region}
    >
      <AppText strong>地区筛选</AppText>
      <ChipRow>
        <Chip label="全部地区" selected={region === ALL} onPress={() => setRegion(ALL)} />
        {pools.map(({ id, name }) => (
          <Chip
            key={readText(id)}
            label={name}
            selected={readText(id) === region}
            onPress={() => setRegion(readText(id))}
          />
        ))}
      </ChipRow>
    </DividendRightListPage>
  );
}
