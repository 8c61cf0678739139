import type { Clock } from './Clock';
import type { UIKit } from './UIKit';

type Props = Record<string, unknown>;
export type Tell = (instance: unknown, event: string, data: object) => void;

/** What React has drawn: a view, or some words. */
export interface Node {
  tag: number;
  viewName: string;
  props: Props;
  children: Node[];
  /** React's own record of it. */
  instance: { memoizedProps?: Props };
  /** By this, worklets know what belongs to the native side. */
  REANIMATED_MAGIC_KEY: true;
}

export const SIZE = { width: 390, height: 844 };
const BOX = [0, 0, SIZE.width, SIZE.height];

const isScroller = ({ viewName }: Node) => /Scroll|Refresh/.test(viewName);

/** Lists draw as many rows as they have room for, and load on until it is full: here, all that there are. */
const heightOf = (node: Node) => (isScroller(node) || node.children.some(isScroller) ? 100_000 : 60);

const isPage = ({ viewName }: Node) => /^RNSScreen$|RNSModalScreen|ModalHostView/.test(viewName);

const isHidden = ({ props }: Node) =>
  props.display === 'none' ||
  props.activityState === 0 ||
  props.accessibilityElementsHidden === true ||
  props.importantForAccessibility === 'no-hide-descendants';

/** Each with what it lies in, from the inside out. */
const seen = (node: Node, around: Node[] = []): Node[][] =>
  isHidden(node) ? [] : [[node, ...around], ...node.children.flatMap((child) => seen(child, [node, ...around]))];

const wordsOf = ({ viewName, props, children }: Node): string =>
  viewName === 'RCTRawText' ? String(props.text) : children.map(wordsOf).join('');

const ownWords = ({ viewName, props }: Node): string[] =>
  [viewName === 'RCTRawText' ? props.text : props.placeholder].filter((words) => words !== undefined).map(String);

const pressOf = ({ instance, props }: Node) => {
  const { onClick, onPress } = instance.memoizedProps ?? props;
  return (onClick ?? onPress) as ((event: object) => void) | undefined;
};

const copy = (node: Node, children: Node[], props?: Props): Node => ({
  ...node,
  children,
  props: { ...node.props, ...props },
});

/** Stands in for the phone's screen: keeps what React draws on it, and lets people read and press it. */
export class Screen {
  private shown: Node[] = [];
  private readonly laidOut = new Set<number>();
  private parents = new Map<number, Node>();
  private tell: Tell = () => {};

  constructor(
    private readonly clock: Clock,
    private readonly uikit?: UIKit,
  ) {}

  /** What React draws with: `nativeFabricUIManager`. */
  readonly manager = {
    createNode: (tag: number, viewName: string, _root: number, props: Props, instance: Node['instance']): Node => ({
      tag,
      viewName,
      props: { ...props },
      children: [],
      instance,
      REANIMATED_MAGIC_KEY: true,
    }),
    cloneNode: (node: Node) => copy(node, node.children),
    cloneNodeWithNewChildren: (node: Node, children: Node[] = []) => copy(node, children),
    cloneNodeWithNewProps: (node: Node, props: Props) => copy(node, node.children, props),
    cloneNodeWithNewChildrenAndProps: (node: Node, ...given: [Node[], Props] | [Props]) =>
      given.length === 2 ? copy(node, ...given) : copy(node, [], ...given),
    createChildSet: () => [],
    appendChild: (parent: Node, child: Node) => (parent.children.push(child), parent),
    appendChildToSet: (set: Node[], child: Node) => void set.push(child),
    completeRoot: (_root: number, set: Node[]) => {
      this.shown = set;
      this.parents = new Map();
      set.forEach(this.layOut);
      this.uikit?.draw(set, this.tell);
    },
    registerEventHandler: (tell: Tell) => (this.tell = tell),
    measure: (_node: Node, tell: (...box: number[]) => void) => tell(...BOX, 0, 0),
    measureInWindow: (_node: Node, tell: (...box: number[]) => void) => tell(...BOX),
    measureLayout: (_node: Node, _other: Node, _fail: unknown, tell: (...box: number[]) => void) => tell(...BOX),
    getRelativeLayoutMetrics: () => ({ left: 0, top: 0, ...SIZE }),
    getBoundingClientRect: () => BOX,
    configureNextLayoutAnimation: () => {},
    setNativeProps: () => {},
    setIsJSResponder: () => {},
    sendAccessibilityEvent: () => {},
    dispatchCommand: () => {},
    findNodeAtPoint: () => {},
    findShadowNodeByTag_DEPRECATED: () => null,
    compareDocumentPosition: () => 0,
    unstable_DefaultEventPriority: 16,
    unstable_DiscreteEventPriority: 2,
    unstable_ContinuousEventPriority: 8,
    unstable_IdleEventPriority: 268_435_456,
    unstable_getCurrentEventPriority: () => 16,
  };

  private readonly layOut = (node: Node): void => {
    if (node.props.onLayout && !this.laidOut.has(node.tag)) {
      this.laidOut.add(node.tag);
      const layout = { x: 0, y: 0, width: SIZE.width, height: heightOf(node) };
      this.clock.setTimeout(() => this.tell(node.instance, 'topLayout', { layout }), 1);
    }
    for (const child of node.children) {
      this.parents.set(child.tag, node);
      this.layOut(child);
    }
  };

  readonly measureLayout = (node: Node, _other: Node, _fail: unknown, tell: (...box: number[]) => void) =>
    tell(0, 0, SIZE.width, heightOf(node));

  /** React's record of what it lies in. */
  readonly around = ({ tag }: Node): Node['instance'] | undefined => this.parents.get(tag)?.instance;

  /** All that is drawn, and the page or dialog above all others, each with what it lies in. */
  private look(): { all: Node[][]; front: Node[] } {
    const { uikit } = this;
    const all = this.shown.flatMap((root) => seen(root)).filter((path) => !uikit || uikit.shows(path));
    return { all, front: all.findLast(([node]) => isPage(node!)) ?? this.shown };
  }

  /** On the page in front, also in its empty fields. */
  words(): string[] {
    const { all, front } = this.look();
    return all.filter((path) => path.includes(front[0]!)).flatMap(([node]) => ownWords(node!));
  }

  /** On the pages that people have come from. */
  wordsBehind(): string[] {
    const { front } = this.look();
    const within = (node: Node): string[] =>
      node === front[0] ? [] : [...ownWords(node), ...node.children.flatMap(within)];
    return this.shown.flatMap(within);
  }

  /** What a finger on these words would press. */
  private find(words: string | RegExp): Node | undefined {
    const isMeant = (text: unknown) =>
      typeof text === 'string' && (typeof words === 'string' ? text === words : words.test(text));
    const { all, front } = this.look();
    return (
      all
        // On the page in front, or around it as tabs are: no other page can be reached.
        .filter((path) => front.includes(path.find(isPage) ?? path.at(-1)!))
        .filter(
          ([node]) =>
            isMeant(node!.props.accessibilityLabel) || (node!.viewName.endsWith('Text') && isMeant(wordsOf(node!))),
        )
        .flat()
        .find(pressOf)
    );
  }

  /** Presses what bears these words, and tells whether there is anything. */
  press(words: string | RegExp): boolean {
    const pressed = this.find(words);
    if (!pressed) return false;
    this.touch(pressed);
    pressOf(pressed)!({
      nativeEvent: { pageX: 1, pageY: 1, timestamp: this.clock.now },
      persist() {},
      stopPropagation() {},
      preventDefault() {},
    });
    return true;
  }

  /** A finger taps what bears these words, while a thumb rests on the page and stays there. */
  tapBesideThumb(words: string | RegExp): void {
    const page = this.shown[0]!;
    const button = this.find(words)!;
    const [thumb, finger] = [page, button].map(({ tag: target }, identifier) => ({
      target,
      identifier,
      pageX: 1,
      pageY: 1,
      timestamp: this.clock.now,
    }));
    const tell = ({ instance }: Node, event: string, changed: object, touches: object[]) =>
      this.tell(instance, event, { ...changed, changedTouches: [changed], touches });
    tell(page, 'topTouchStart', thumb!, [thumb!]);
    tell(button, 'topTouchStart', finger!, [thumb!, finger!]);
    tell(button, 'topTouchEnd', finger!, [thumb!]);
  }

  /** Something that the phone itself draws calls back, if there is any that has such a callback. */
  call(name: string): boolean {
    const called = this.shown
      .flatMap((root) => seen(root))
      .map(([node]) => node!.instance.memoizedProps?.[name])
      .find((callback) => callback !== undefined) as ((event: object) => void) | undefined;
    called?.({ nativeEvent: {} });
    return called !== undefined;
  }

  /** A finger is felt, and does nothing by itself. */
  private touch({ tag: target, instance }: Node): void {
    const finger = { target, identifier: 0, pageX: 1, pageY: 1, timestamp: this.clock.now };
    const changedTouches = [finger];
    this.tell(instance, 'topTouchStart', { ...finger, changedTouches, touches: changedTouches });
    this.tell(instance, 'topTouchCancel', { ...finger, changedTouches, touches: [] });
  }
}
