import { useEffect, useEffectEvent, useRef, useState } from 'react';

import { NO_ANSWER_MESSAGE } from '../../api/core/ApiResult';
import { getAmapWebApiKey } from '../../config/amap';
import { useReturnChoice } from '../../hooks/useChooserScreen';
import { presentAlert } from '../../platform/alerts/alert';
import { createDialogOrigin, type DialogOrigin } from '../../platform/alerts/dialogOrigin';
import { showAlert } from '../../platform/alerts/dialogs';
import { getDevicePositionWgs84, isIosLocationDenied } from '../../platform/device/devicePosition';
import { log } from '../../platform/log';
import type { Coordinates } from '../../services/location/coordinates';
import { geocodeAddressToGcj } from '../../services/location/mapService';
import {
  convertGpsToMapPosition,
  isOnlyRegion,
  loadPlacesNear,
  searchPlacesByText,
  toPickerResult,
  type PlaceEntry,
  type SearchOptions,
} from './nearbyPlaces';

const TYPING_PAUSE_MS = 500;

const LOCATE_HELP =
  '请确认系统「定位服务」已打开；定位模式建议选「高精确度」或允许网络定位（室内 GPS 可能较慢）。部分 OPPO、vivo 机型请在应用信息中允许定位，并关闭对本应用的省电限制。';

const LOG_MESSAGES = { locating: '搜索地址失败:', searching: '搜索失败:' };
type TaskKind = keyof typeof LOG_MESSAGES;

/** Explains why no places could be loaded, and lets the user try again. */
export interface PickerFailure {
  title?: string;
  message: string;
  retry: () => void;
}

interface Options {
  compact: boolean;
  /** The region in which the map opens, such as 贵阳市. Without it, the map opens at the phone's position. */
  within?: string;
  /** Whether the user has granted the location permission. */
  isPermitted: boolean;
  /** Called if the phone refuses to tell its position, although the permission seemed to be granted. */
  onPermissionRefused: (origin: DialogOrigin) => void;
  onMove: (target: Coordinates) => void;
}

/** State of the map picker: the places nearby, the search results, and the selected place. */
export function useMapPicker({ compact, within, isPermitted, onPermissionRefused, onMove }: Options) {
  const { returnChoice } = useReturnChoice('MapPicker');
  const [centre, setCentre] = useState<Coordinates>();
  const [nearby, setNearby] = useState<PlaceEntry[]>([]);
  const [results, setResults] = useState<PlaceEntry[]>([]);
  const [selected, setSelected] = useState<PlaceEntry>();
  const [busy, setBusy] = useState<Record<TaskKind, boolean>>({ locating: true, searching: false });
  const setTaskBusy = (kind: TaskKind, isBusy: boolean) => setBusy((old) => ({ ...old, [kind]: isBusy }));
  const [text, setText] = useState('');
  /** The text that was searched for last. The search waits until the user stops typing. */
  const [searchedText, setSearchedText] = useState('');
  /** A failed search must not replace the failure to locate the phone: the user still needs its button 重试 (retry). */
  const [failures, setFailures] = useState<Partial<Record<TaskKind, PickerFailure>>>({});
  const setTaskFailure = (kind: TaskKind, failure?: PickerFailure) =>
    setFailures((old) => ({ ...old, [kind]: failure }));
  /** Counts the attempts to locate the phone. Increase it to try again. */
  const [attempt, setAttempt] = useState(0);
  /** Running requests. A new request of the same kind aborts the old one. Leaving the screen aborts all. */
  const runningRequests = useRef<Partial<Record<TaskKind, AbortController>>>({});
  /** Whether the user has already chosen a place. The phone's position is ignored if it arrives later. */
  const hasChosen = useRef(false);

  const select = (entry: PlaceEntry) => {
    setSelected(entry);
    onMove(entry.location);
  };

  /** Runs `search` and aborts the previous one of the same kind. If it fails, the lists stay as they were. */
  const run = async (kind: TaskKind, search: (options: SearchOptions) => Promise<void>) => {
    runningRequests.current[kind]?.abort();
    const { signal } = (runningRequests.current[kind] = new AbortController());
    setTaskFailure(kind);
    setTaskBusy(kind, true);
    try {
      await search({ key: getAmapWebApiKey(), signal, compact });
    } catch (error) {
      if (signal.aborted) return;
      log.warn(LOG_MESSAGES[kind], error);
      setTaskFailure(kind, { message: NO_ANSWER_MESSAGE, retry: () => void run(kind, search) });
    } finally {
      if (!signal.aborted) setTaskBusy(kind, false);
    }
  };
  const abortAll = () => Object.values(runningRequests.current).forEach((each) => each.abort());
  const leave = useEffectEvent(abortAll);
  useEffect(() => () => leave(), []);

  const loadPlacesAround = (
    point: Coordinates,
    isFromDevice: boolean,
    origin = createDialogOrigin(),
    chosen?: PlaceEntry,
  ) => {
    if (!getAmapWebApiKey()) {
      setTaskBusy('locating', false);
      return showAlert(origin, '错误', '地图Key未配置');
    }
    setCentre(point);
    void run('locating', async (options) => {
      const place = isFromDevice ? await convertGpsToMapPosition(point, options) : point;
      if (options.signal.aborted) return;
      onMove(place);
      const found = await loadPlacesNear(place, point, options);
      if (options.signal.aborted || !found[0]) return;
      // Add the place that the user has searched for. The places nearby may not contain it, for example if it is a
      // restaurant.
      setNearby(chosen ? [chosen, ...found.filter(({ name }) => name !== chosen.name)] : found);
      select(chosen ?? found[0]);
    });
  };

  const handleLocateError = (error: unknown, origin: DialogOrigin) => {
    if (isIosLocationDenied(error)) return onPermissionRefused(origin);
    log.warn('定位失败:', error);
    setTaskBusy('locating', false);
    const retry = () => {
      setTaskFailure('locating');
      setTaskBusy('locating', true);
      setAttempt(attempt + 1);
    };
    setTaskFailure('locating', { title: '定位失败', message: '可以重试，或在上方搜索地点', retry });
    showAlert({ ...origin, actionName: '选择位置' }, '定位失败', LOCATE_HELP);
  };
  const locateDevice = (isHere: () => boolean, origin = createDialogOrigin()) =>
    getDevicePositionWgs84().then(
      ({ latitude, longitude }) =>
        isHere() && !hasChosen.current && loadPlacesAround({ latitude, longitude }, true, origin),
      (error: unknown) => isHere() && !hasChosen.current && handleLocateError(error, origin),
    );
  const locate = useEffectEvent((_attempt: number) => {
    let isHere = true;
    const origin = createDialogOrigin();
    void (within ? geocodeAddressToGcj(getAmapWebApiKey(), within) : Promise.resolve(null)).then((region) => {
      if (!isHere || hasChosen.current) return;
      if (region) loadPlacesAround(region, false, origin);
      else void locateDevice(() => isHere, origin);
    });
    return () => {
      isHere = false;
      runningRequests.current.locating?.abort();
    };
  });
  useEffect(() => (isPermitted ? locate(attempt) : undefined), [isPermitted, attempt]);

  const search = useEffectEvent((words: string) => {
    setSearchedText(words);
    if (!words.trim()) return setResults([]);
    void run('searching', async (options) => {
      const found = await searchPlacesByText(words, centre, options);
      if (!options.signal.aborted) setResults(found);
    });
  });
  useEffect(() => {
    if (!text) return undefined;
    const timer = setTimeout(() => search(text), TYPING_PAUSE_MS);
    return () => clearTimeout(timer);
  }, [text]);

  const clear = () => {
    runningRequests.current.searching?.abort();
    setTaskBusy('searching', false);
    setTaskFailure('searching');
    setText('');
    setSearchedText('');
    setResults([]);
  };
  const chooseResult = (entry: PlaceEntry) => {
    hasChosen.current = true;
    select(entry);
    clear();
    loadPlacesAround(entry.location, false, createDialogOrigin(), isOnlyRegion(entry) ? undefined : entry);
  };

  const confirm = () => {
    // The selected place isn't visible during a search, so the user can't confirm it then.
    const entry = text !== searchedText || busy.searching || results.length > 0 ? undefined : (selected ?? nearby[0]);
    if (!entry) return presentAlert('提示', '地址列表仍在加载，请稍候或从列表中选择一项后再点确定');
    abortAll();
    void returnChoice(toPickerResult(entry));
  };

  return {
    nearby,
    results,
    selected,
    locating: isPermitted && busy.locating,
    searching: busy.searching,
    failure: failures.searching ?? (results.length > 0 ? undefined : failures.locating),
    text,
    changeText: (typed: string) => (typed ? setText(typed) : clear()),
    select,
    chooseResult,
    confirm,
  };
}
