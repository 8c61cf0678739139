import { useEffect, useEffectEvent, useRef, useState } from 'react';

import { NO_ANSWER_MESSAGE } from '../../api/core/ApiResult';
import { getAmapWebApiKey } from '../../config/amap';
import { useReturnChoice } from '../../hooks/useChooserScreen';
import { presentAlert } from '../../platform/alerts/alert';
import { createDialogOrigin, type DialogOrigin } from '../../platform/alerts/dialogOrigin';
import { showAlert } from '../../platform/alerts/dialogs';
import { getDevicePositionWgs84, isPermissionDenied } from '../../platform/device/devicePosition';
import { log } from '../../platform/log';
import type { Coordinates } from '../../services/location/coordinates';
import { geocodeAddressToGcj } from '../../services/location/mapService';
import {
  devicePoint,
  isRegion,
  placesNamed,
  placesNear,
  resultOf,
  type PlaceEntry,
  type SearchOptions,
} from './nearbyPlaces';

const TYPING_PAUSE_MS = 500;

const LOCATE_HELP =
  '请确认系统「定位服务」已打开；定位模式建议选「高精确度」或允许网络定位（室内 GPS 可能较慢）。部分 OPPO、vivo 机型请在应用信息中允许定位，并关闭对本应用的省电限制。';

const LOGGED = { locating: '搜索地址失败:', searching: '搜索失败:' };
type Work = keyof typeof LOGGED;

/** Why there are no places to show, and how to try again. */
export interface PickerFailure {
  title?: string;
  message: string;
  retry: () => void;
}

interface Options {
  compact: boolean;
  /** The region to begin in; else where the device is. */
  within?: string;
  /** The device may be located. */
  isPermitted: boolean;
  /** It turns out that it may not. */
  onRefused: (origin: DialogOrigin) => void;
  onMove: (target: Coordinates) => void;
}

/** What the map picker knows and does: the places around a point, those that a text finds, and the chosen one. */
export function useMapPicker({ compact, within, isPermitted, onRefused, onMove }: Options) {
  const { returnChoice } = useReturnChoice('MapPicker');
  const [centre, setCentre] = useState<Coordinates>();
  const [nearby, setNearby] = useState<PlaceEntry[]>([]);
  const [results, setResults] = useState<PlaceEntry[]>([]);
  const [selected, setSelected] = useState<PlaceEntry>();
  const [busy, setBusy] = useState<Record<Work, boolean>>({ locating: true, searching: false });
  const mark = (kind: Work, isBusy: boolean) => setBusy((old) => ({ ...old, [kind]: isBusy }));
  const [text, setText] = useState('');
  /** Of the text, what was looked for already: the search waits until people pause. */
  const [searched, setSearched] = useState('');
  const [failure, setFailure] = useState<PickerFailure>();
  /** Counts how often the device was looked for. */
  const [attempt, setAttempt] = useState(0);
  /** What is under way: a newer one of its kind ends it, and so does leaving. */
  const running = useRef<Partial<Record<Work, AbortController>>>({});
  /** The device is found too late for whoever has pointed at a place themselves. */
  const hasChosen = useRef(false);

  const select = (entry: PlaceEntry) => {
    setSelected(entry);
    onMove(entry.location);
  };

  /** Runs `search` in place of the one before; a failure leaves the lists as they were. */
  const run = async (kind: Work, search: (options: SearchOptions) => Promise<void>) => {
    running.current[kind]?.abort();
    const { signal } = (running.current[kind] = new AbortController());
    setFailure(undefined);
    mark(kind, true);
    try {
      await search({ key: getAmapWebApiKey(), signal, compact });
    } catch (error) {
      if (signal.aborted) return;
      log.warn(LOGGED[kind], error);
      setFailure({ message: NO_ANSWER_MESSAGE, retry: () => void run(kind, search) });
    } finally {
      if (!signal.aborted) mark(kind, false);
    }
  };
  const stop = () => Object.values(running.current).forEach((each) => each.abort());
  const leave = useEffectEvent(stop);
  useEffect(() => () => leave(), []);

  const findNear = (point: Coordinates, isFromDevice: boolean, origin = createDialogOrigin(), chosen?: PlaceEntry) => {
    if (!getAmapWebApiKey()) {
      mark('locating', false);
      return showAlert(origin, '错误', '地图Key未配置');
    }
    setCentre(point);
    void run('locating', async (options) => {
      const place = isFromDevice ? await devicePoint(point, options) : point;
      if (options.signal.aborted) return;
      onMove(place);
      const found = await placesNear(place, point, options);
      if (options.signal.aborted || !found[0]) return;
      // What people have looked for stays chosen: restaurants, for one, aren't among the places around.
      setNearby(chosen ? [chosen, ...found.filter(({ name }) => name !== chosen.name)] : found);
      select(chosen ?? found[0]);
    });
  };

  const failedToLocate = (error: unknown, origin: DialogOrigin) => {
    if (isPermissionDenied(error)) return onRefused(origin);
    log.warn('定位失败:', error);
    mark('locating', false);
    const retry = () => {
      setFailure(undefined);
      mark('locating', true);
      setAttempt(attempt + 1);
    };
    setFailure({ title: '定位失败', message: '可以重试，或在上方搜索地点', retry });
    showAlert({ ...origin, actionName: '选择位置' }, '定位失败', LOCATE_HELP);
  };
  const locateDevice = (isHere: () => boolean, origin = createDialogOrigin()) =>
    getDevicePositionWgs84().then(
      ({ latitude, longitude }) => isHere() && !hasChosen.current && findNear({ latitude, longitude }, true, origin),
      (error: unknown) => isHere() && !hasChosen.current && failedToLocate(error, origin),
    );
  const locate = useEffectEvent((_attempt: number) => {
    let isHere = true;
    const origin = createDialogOrigin();
    void (within ? geocodeAddressToGcj(getAmapWebApiKey(), within) : Promise.resolve(null)).then((region) => {
      if (!isHere || hasChosen.current) return;
      if (region) findNear(region, false, origin);
      else void locateDevice(() => isHere, origin);
    });
    return () => {
      isHere = false;
      running.current.locating?.abort();
    };
  });
  useEffect(() => (isPermitted ? locate(attempt) : undefined), [isPermitted, attempt]);

  const search = useEffectEvent((words: string) => {
    setSearched(words);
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
    running.current.searching?.abort();
    mark('searching', false);
    setText('');
    setSearched('');
    setResults([]);
  };
  const chooseResult = (entry: PlaceEntry) => {
    hasChosen.current = true;
    select(entry);
    clear();
    findNear(entry.location, false, createDialogOrigin(), isRegion(entry) ? undefined : entry);
  };

  const confirm = () => {
    // What was chosen before a search isn't on the screen until that is over.
    const entry = text !== searched || busy.searching || results.length > 0 ? undefined : (selected ?? nearby[0]);
    if (!entry) return presentAlert('提示', '地址列表仍在加载，请稍候或从列表中选择一项后再点确定');
    stop();
    void returnChoice(resultOf(entry));
  };

  return {
    nearby,
    results,
    selected,
    locating: isPermitted && busy.locating,
    searching: busy.searching,
    failure,
    text,
    changeText: (typed: string) => (typed ? setText(typed) : clear()),
    select,
    chooseResult,
    confirm,
  };
}
