import type {
  NavigationAction,
  NavigationState,
  ParamListBase,
  PartialState,
  StackNavigationState,
} from '@react-navigation/native';
import { useEffect, useEffectEvent, useState } from 'react';

import type { StackRouting, TabRouting } from './backSteps.types';
import { withoutOthers } from './pageOwners';
import { rootNavigationRef } from './rootNavigationRef';

/*
 * A browser goes back by its history, which follows the state of the navigation. So whatever lies over a page is a step
 * of the stack that holds the page, after its screens: "back" takes the innermost layer away, and what closes a layer
 * and opens a screen at once leaves no empty step behind.
 */

type Stack = StackNavigationState<ParamListBase>;

interface OpenLayer {
  /** The screen that it lies over; an alert has none, and goes along. */
  page?: string;
  goBack: () => void;
}

/** The innermost last. */
let layers: OpenLayer[] = [];

const pageOf = ({ routes, index }: Stack) => routes[index]!.key;
const layersIn = ({ history = [], index }: Stack) => Math.max(0, history.length - index - 1);
const layersOver = (page: string) => layers.filter((layer) => layer.page === undefined || layer.page === page);

const withLayers = (stack: Stack, count: number): Stack => ({
  ...stack,
  history: Array.from({ length: stack.index + 1 + count }, (_step, index) =>
    index <= stack.index ? { type: 'route', key: stack.routes[index]!.key } : { type: 'layer' },
  ),
});

const isWhole = (stack: Stack | PartialState<Stack>): stack is Stack => stack.stale === false;
/** Each step of the history remembers the pages that were open then, whoever has signed in since. */
const withoutOthersPages = <Action extends NavigationAction>(action: Action): Action =>
  action.type === 'RESET' && action.payload
    ? { ...action, payload: withoutOthers(action.payload as NavigationState) }
    : action;

/** A screen that goes back means itself, also while its last sheet closes. */
const isFromBrowser = ({ type, source, target }: NavigationAction) =>
  type === 'GO_BACK' && source === undefined && target === undefined;

export const stackWithLayers: StackRouting = (original) => ({
  getInitialState: (options) => withLayers(original.getInitialState(options), 0),
  getRehydratedState: (state, options) => withLayers(original.getRehydratedState(state, options), 0),
  getStateForRouteFocus: (state, key) => withLayers(original.getStateForRouteFocus(state, key), 0),
  getStateForAction(state, asked, options) {
    const action = withoutOthersPages(asked);
    const count = layersIn(state);
    if (action.type === 'SET_LAYERS') return withLayers(state, (action.payload as { count: number }).count);
    if (isFromBrowser(action) && count > 0) return withLayers(state, count - 1);
    const next = original.getStateForAction(state, action, options);
    if (!next || next === state || !isWhole(next)) return next;
    return withLayers(next, pageOf(next) === pageOf(state) ? count : 0);
  },
});

export const tabsUnderLayers: TabRouting = (original) => ({
  getStateForAction(state, action, options) {
    const stack = isFromBrowser(action) ? stackInFront() : undefined;
    return stack && layersIn(stack) > 0 ? null : original.getStateForAction(state, action, options);
  },
});

function stackInFront(): Stack | undefined {
  let stack: Stack | undefined;
  let state: NavigationState | PartialState<NavigationState> | undefined = rootNavigationRef.isReady()
    ? rootNavigationRef.getRootState()
    : undefined;
  while (state) {
    if (state.type === 'stack') stack = state as Stack;
    state = state.routes[state.index ?? state.routes.length - 1]?.state;
  }
  return stack;
}

/** The page whose layers the history knows. */
let known: string | undefined;
/** The browser takes one more step with each change of the navigation. It has yet to take this one. */
let isAdding = false;

function tellHistory(): void {
  const stack = stackInFront();
  if (!stack || isAdding) return;
  known = pageOf(stack);
  const present = layersIn(stack);
  const count = Math.min(layersOver(known).length, present + 1);
  if (count === present) return;
  rootNavigationRef.dispatch({ type: 'SET_LAYERS', payload: { count }, target: stack.key });
  isAdding = layersIn(stackInFront()!) > present;
}

rootNavigationRef.addListener('state', () => {
  if (isAdding) {
    setTimeout(() => {
      isAdding = false;
      tellHistory();
    });
    return;
  }
  const stack = stackInFront();
  if (!stack) return;
  const open = layersOver(pageOf(stack));
  if (pageOf(stack) === known && layersIn(stack) < open.length) open.at(-1)!.goBack();
  else tellHistory();
});

/** While it is open, "back" means this layer, or one that lies over it. One that `stays` goes along to other pages. */
export function useBackStep(isOpen: boolean, goBack: () => void, stays = false): void {
  const [times, setTimes] = useState(0);
  const hear = useEffectEvent(() => {
    goBack();
    setTimes((before) => before + 1);
  });
  useEffect(() => {
    if (!isOpen) return undefined;
    const stack = stays ? undefined : stackInFront();
    const layer = { page: stack && pageOf(stack), goBack: () => hear() };
    layers = [...layers, layer];
    tellHistory();
    return () => {
      layers = layers.filter((each) => each !== layer);
      tellHistory();
    };
  }, [isOpen, stays]);
  // What closes only by its buttons is still there, and takes its step again.
  useEffect(() => {
    if (times > 0) tellHistory();
  }, [times]);
}

/** A browser has gone back already, by however many steps, when a page is asked whether it may go, and returns first. */
export const backInPlace = (): Promise<void> | undefined =>
  window.event?.type === 'popstate'
    ? new Promise((resolve) => window.addEventListener('popstate', () => resolve(), { once: true }))
    : undefined;
