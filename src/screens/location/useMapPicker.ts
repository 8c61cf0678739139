import { useEffect, useEffectEvent, useRef, useState } from 'react';

import { NO_ANSWER_MESSAGE } from '../../api/core/ApiResult';
import { getAmapWebApiKey } from '../../config/amap';
import { useAnswer } from '../../hooks/useChoice';
import { showAlert } from '../../platform/alerts/alert';
import { getDevicePositionWgs84 } from '../../platform/device/devicePosition';
import { log } from '../../platform/log';
import type { Coordinates } from '../../services/location/coordinates';
import { devicePoint, placesNamed, placesNear, resultOf, type PlaceEntry, type SearchOptions } from './nearbyPlaces';

const TYPING_PAUSE_MS = 500;

const LOCATE_HELP =
  '请确认系统「定位服务」已打开；定位模式建议选「高精确度」或允许网络定位（室内 GPS 可能较慢）。部分 OPPO、vivo 机型请在应用信息中允许定位，并关闭对本应用的省电限制。';

const LOGGED = { locating: '搜索地址失败:', searching: '搜索失败:' };

/** Why there are no places to show, and how to try again. */
export interface PickerFailure {
  title?: string;
  message: string;
  retry: () => void;
}

interface Options {
  compact: boolean;
  /** The device may be located. */
  isPermitted: boolean;
  onMove: (target: Coordinates) => void;
}

/** What the map picker knows and does: the places around a point, those that a text finds, and the chosen one. */
export function useMapPicker({ compact, isPermitted, onMove }: Options) {
  const { answer } = useAnswer('MapPicker');
  const [centre, setCentre] = useState<Coordinates>();
  const [nearby, setNearby] = useState<PlaceEntry[]>([]);
  const [results, setResults] = useState<PlaceEntry[]>([]);
  const [selected, setSelected] = useState<PlaceEntry>();
  const [busy, setBusy] = useState<'locating' | 'searching' | undefined>('locating');
  const [text, setText] = useState('');
  const [failure, setFailure] = useState<PickerFailure>();
  /** Counts how often the device was looked for. */
  const [attempt, setAttempt] = useState(0);
  /** The one search that is under way: a newer one ends it, and so does leaving. */
  const running = useRef<AbortController>(undefined);

  const select = (entry: PlaceEntry) => {
    setSelected(entry);
    onMove(entry.location);
  };

  /** Runs `search` in place of the one before; a failure leaves the lists as they were. */
  const run = async (kind: keyof typeof LOGGED, search: (options: SearchOptions) => Promise<void>) => {
    running.current?.abort();
    const { signal } = (running.current = new AbortController());
    setFailure(undefined);
    setBusy(kind);
    try {
      await search({ key: getAmapWebApiKey(), signal, compact });
    } catch (error) {
      if (signal.aborted) return;
      log.warn(LOGGED[kind], error);
      setFailure({ message: NO_ANSWER_MESSAGE, retry: () => void run(kind, search) });
    } finally {
      if (!signal.aborted) setBusy(undefined);
    }
  };

  const findNear = (point: Coordinates, isFromDevice: boolean) => {
    if (!getAmapWebApiKey()) {
      setBusy(undefined);
      return showAlert('错误', '地图Key未配置');
    }
    setCentre(point);
    void run('locating', async (options) => {
      const place = isFromDevice ? await devicePoint(point, options) : point;
      const found = await placesNear(place, point, options);
      if (options.signal.aborted || !found[0]) return;
      setNearby(found);
      select(found[0]);
    });
  };

  const failedToLocate = (error: unknown) => {
    log.warn('定位失败:', error);
    setBusy(undefined);
    const retry = () => {
      setFailure(undefined);
      setBusy('locating');
      setAttempt(attempt + 1);
    };
    setFailure({ title: '定位失败', message: '可以重试，或在上方搜索地点', retry });
    showAlert('定位失败', LOCATE_HELP);
  };
  const locate = useEffectEvent((_attempt: number) => {
    let isHere = true;
    getDevicePositionWgs84().then(
      ({ latitude, longitude }) => isHere && findNear({ latitude, longitude }, true),
      (error: unknown) => isHere && failedToLocate(error),
    );
    return () => {
      isHere = false;
      running.current?.abort();
    };
  });
  useEffect(() => (isPermitted ? locate(attempt) : undefined), [isPermitted, attempt]);

  const search = useEffectEvent((words: string) => {
    if (!words.trim()) return setResults([]);
    void run('searching', async (options) => {
      const found = await placesNamed(words, centre, options);
      if (!options.signal.aborted) setResults(found);
    });
  });
  useEffect(() => {
    if (!text) return undefined;
    const timer = setTimeout(() => search(text), TYPING_PAUSE_MS);
    return () => clearTimeout(timer);
  }, [text]);

  const clear = () => {
    setText('');
    setResults([]);
  };
  const chooseResult = (entry: PlaceEntry) => {
    select(entry);
    clear();
    findNear(entry.location, false);
  };

  const confirm = () => {
    const entry = selected ?? nearby[0];
    if (!entry) return showAlert('提示', '地址列表仍在加载，请稍候或从列表中选择一项后再点确定');
    running.current?.abort();
    void answer(resultOf(entry));
  };

  return {
    nearby,
    results,
    selected,
    busy: isPermitted || busy === 'searching' ? busy : undefined,
    failure,
    text,
    setText,
    clear,
    select,
    chooseResult,
    confirm,
  };
}
