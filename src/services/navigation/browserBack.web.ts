import type {
  NavigationAction,
  NavigationState,
  ParamListBase,
  PartialState,
  StackNavigationState,
} from '@react-navigation/native';
import { useEffect, useEffectEvent, useState } from 'react';

import type { StackRouterOverride, TabRouterOverride } from './browserBack.types';
import { withoutOtherUsersPages } from './pageOwners';
import { rootNavigationRef } from './rootNavigationRef';

/*
 * The browser's back button closes the topmost layer first, such as a dialog or a bottom sheet. For this, each open
 * layer adds a step to the browser's history.
 *
 * The browser's history follows the navigation state, so the steps are stored in the stack below the layers. If a layer
 * closes and a screen opens at once, the screen takes over the layer's step. Otherwise, one press on "back" would have
 * no effect.
 */

type Stack = StackNavigationState<ParamListBase>;

interface OpenLayer {
  /** Key of the page below the layer. Undefined for an alert, which stays open when the page changes. */
  pageKey?: string;
  goBack: () => void;
}

/** The topmost layer comes last. */
let layers: OpenLayer[] = [];

const currentPageKey = ({ routes, index }: Stack) => routes[index]!.key;
const countLayerSteps = ({ history = [], index }: Stack) => Math.max(0, history.length - index - 1);
const findLayersOver = (page: string) =>
  layers.filter((layer) => layer.pageKey === undefined || layer.pageKey === page);

const withLayerSteps = (stack: Stack, count: number): Stack => ({
  ...stack,
  history: Array.from({ length: stack.index + 1 + count }, (_step, index) =>
    index <= stack.index ? { type: 'route', key: stack.routes[index]!.key } : { type: 'layer' },
  ),
});

const isWhole = (stack: Stack | PartialState<Stack>): stack is Stack => stack.stale === false;
/**
 * The browser's history still contains the pages of earlier users. Remove them when the browser restores an old
 * navigation state.
 */
const dropOtherUsersPages = <Action extends NavigationAction>(action: Action): Action =>
  action.type === 'RESET' && action.payload
    ? { ...action, payload: withoutOtherUsersPages(action.payload as NavigationState) }
    : action;

/**
 * Whether the browser's back button caused the action. If a screen goes back by itself, the action has a `source` or
 * `target`. It must then close the screen, even if a bottom sheet is still closing above it.
 */
const isFromBrowser = ({ type, source, target }: NavigationAction) =>
  type === 'GO_BACK' && source === undefined && target === undefined;

export const browserStackRouter: StackRouterOverride = (original) => ({
  getInitialState: (options) => withLayerSteps(original.getInitialState(options), 0),
  getRehydratedState: (state, options) => withLayerSteps(original.getRehydratedState(state, options), 0),
  getStateForRouteFocus: (state, key) => withLayerSteps(original.getStateForRouteFocus(state, key), 0),
  getStateForAction(state, originalAction, options) {
    const action = dropOtherUsersPages(originalAction);
    const count = countLayerSteps(state);
    if (action.type === 'SET_LAYERS') return withLayerSteps(state, (action.payload as { count: number }).count);
    if (isFromBrowser(action) && count > 0) return withLayerSteps(state, count - 1);
    const next = original.getStateForAction(state, action, options);
    if (!next || next === state || !isWhole(next)) return next;
    return withLayerSteps(next, currentPageKey(next) === currentPageKey(state) ? count : 0);
  },
});

export const browserTabRouter: TabRouterOverride = (original) => ({
  getStateForAction(state, action, options) {
    const stack = isFromBrowser(action) ? findVisibleStack() : undefined;
    return stack && countLayerSteps(stack) > 0 ? null : original.getStateForAction(state, action, options);
  },
});

function findVisibleStack(): Stack | undefined {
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

/** Key of the page whose layers have their steps in the browser's history. */
let syncedPageKey: string | undefined;
/**
 * True until the browser has added a step for a layer. The browser adds one step for each change of the navigation
 * state, so the next layer has to wait.
 */
let isAddingStep = false;

function syncLayerSteps(): void {
  const stack = findVisibleStack();
  if (!stack || isAddingStep) return;
  syncedPageKey = currentPageKey(stack);
  const stepCount = countLayerSteps(stack);
  const count = Math.min(findLayersOver(syncedPageKey).length, stepCount + 1);
  if (count === stepCount) return;
  rootNavigationRef.dispatch({ type: 'SET_LAYERS', payload: { count }, target: stack.key });
  isAddingStep = countLayerSteps(findVisibleStack()!) > stepCount;
}

rootNavigationRef.addListener('state', () => {
  if (isAddingStep) {
    setTimeout(() => {
      isAddingStep = false;
      syncLayerSteps();
    });
    return;
  }
  const stack = findVisibleStack();
  if (!stack) return;
  const open = findLayersOver(currentPageKey(stack));
  if (currentPageKey(stack) === syncedPageKey && countLayerSteps(stack) < open.length) open.at(-1)!.goBack();
  else syncLayerSteps();
});

/**
 * Makes the browser's back button close this layer while it is open. Set `isGlobal` if the layer stays open when the
 * page changes.
 */
export function useBrowserBack(isOpen: boolean, onBack: () => void, isGlobal = false): void {
  const [backCount, setBackCount] = useState(0);
  const handleBack = useEffectEvent(() => {
    onBack();
    setBackCount((before) => before + 1);
  });
  useEffect(() => {
    if (!isOpen) return undefined;
    const stack = isGlobal ? undefined : findVisibleStack();
    const layer = { pageKey: stack && currentPageKey(stack), goBack: () => handleBack() };
    layers = [...layers, layer];
    syncLayerSteps();
    return () => {
      layers = layers.filter((each) => each !== layer);
      syncLayerSteps();
    };
  }, [isOpen, isGlobal]);
  // A layer that closes only by its own buttons is still open after "back", so it needs a new step in the history.
  useEffect(() => {
    if (backCount > 0) syncLayerSteps();
  }, [backCount]);
}

/**
 * Resolves when the browser is back on the page that the user may want to leave. The browser goes back before the app
 * can ask the user, and then has to return. Undefined if the browser's back button wasn't used.
 */
export const waitForBrowserHistory = (): Promise<void> | undefined =>
  window.event?.type === 'popstate'
    ? new Promise((resolve) => window.addEventListener('popstate', () => resolve(), { once: true }))
    : undefined;
