import type { Clock } from './Clock';
import type { UIKit } from './UIKit';

type Props = Record<string, unknown>;
export type EmitEvent = (instance: unknown, event: string, data: object) => void;

/** A view or text that React has rendered. */
export interface Node {
  tag: number;
  viewName: string;
  props: Props;
  children: Node[];
  /** React's own object for this node. It has the props of the component. */
  instance: { memoizedProps?: Props };
  /** Reanimated recognises native objects by this key. */
  REANIMATED_MAGIC_KEY: true;
}

export const SIZE = { width: 390, height: 844 };
const BOX = [0, 0, SIZE.width, SIZE.height];

const isScroller = ({ viewName }: Node) => /Scroll|Refresh/.test(viewName);

/** Give lists a huge height, so that they render all their rows. */
const getHeight = (node: Node) => (isScroller(node) || node.children.some(isScroller) ? 100_000 : 60);

const isPage = ({ viewName }: Node) => /^RNSScreen$|RNSModalScreen|ModalHostView/.test(viewName);

const isHidden = ({ props }: Node) =>
  props.display === 'none' ||
  props.activityState === 0 ||
  props.accessibilityElementsHidden === true ||
  props.importantForAccessibility === 'no-hide-descendants';

/** Returns all visible nodes, each with its ancestors. The node itself comes first, the root last. */
const getVisiblePaths = (node: Node, ancestors: Node[] = []): Node[][] =>
  isHidden(node)
    ? []
    : [[node, ...ancestors], ...node.children.flatMap((child) => getVisiblePaths(child, [node, ...ancestors]))];

const getText = ({ viewName, props, children }: Node): string =>
  viewName === 'RCTRawText' ? String(props.text) : children.map(getText).join('');

const getOwnTexts = ({ viewName, props }: Node): string[] =>
  [viewName === 'RCTRawText' ? props.text : props.placeholder].filter((words) => words !== undefined).map(String);

const getPressHandler = ({ instance, props }: Node) => {
  const { onClick, onPress } = instance.memoizedProps ?? props;
  return (onClick ?? onPress) as ((event: object) => void) | undefined;
};

const copyNode = (node: Node, children: Node[], props?: Props): Node => ({
  ...node,
  children,
  props: { ...node.props, ...props },
});

/** Imitates the phone's screen: stores what React renders, and lets tests read and press it. */
export class Screen {
  private rootNodes: Node[] = [];
  private readonly measuredTags = new Set<number>();
  private parents = new Map<number, Node>();
  private emit: EmitEvent = () => {};

  constructor(
    private readonly clock: Clock,
    private readonly uikit?: UIKit,
  ) {}

  /** React renders through these functions. It finds them as `nativeFabricUIManager`. */
  readonly uiManager = {
    createNode: (tag: number, viewName: string, _root: number, props: Props, instance: Node['instance']): Node => ({
      tag,
      viewName,
      props: { ...props },
      children: [],
      instance,
      REANIMATED_MAGIC_KEY: true,
    }),
    cloneNode: (node: Node) => copyNode(node, node.children),
    cloneNodeWithNewChildren: (node: Node, children: Node[] = []) => copyNode(node, children),
    cloneNodeWithNewProps: (node: Node, props: Props) => copyNode(node, node.children, props),
    cloneNodeWithNewChildrenAndProps: (node: Node, ...args: [Node[], Props] | [Props]) =>
      args.length === 2 ? copyNode(node, ...args) : copyNode(node, [], ...args),
    createChildSet: () => [],
    appendChild: (parent: Node, child: Node) => (parent.children.push(child), parent),
    appendChildToSet: (set: Node[], child: Node) => void set.push(child),
    completeRoot: (_root: number, set: Node[]) => {
      this.rootNodes = set;
      this.parents = new Map();
      set.forEach(this.reportLayouts);
      this.uikit?.updateModals(set, this.emit);
    },
    registerEventHandler: (emit: EmitEvent) => (this.emit = emit),
    measure: (_node: Node, callback: (...box: number[]) => void) => callback(...BOX, 0, 0),
    measureInWindow: (_node: Node, callback: (...box: number[]) => void) => callback(...BOX),
    measureLayout: (_node: Node, _other: Node, _fail: unknown, callback: (...box: number[]) => void) =>
      callback(...BOX),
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

  private readonly reportLayouts = (node: Node): void => {
    if (node.props.onLayout && !this.measuredTags.has(node.tag)) {
      this.measuredTags.add(node.tag);
      const layout = { x: 0, y: 0, width: SIZE.width, height: getHeight(node) };
      this.clock.setTimeout(() => this.emit(node.instance, 'topLayout', { layout }), 1);
    }
    for (const child of node.children) {
      this.parents.set(child.tag, node);
      this.reportLayouts(child);
    }
  };

  readonly measureLayout = (node: Node, _other: Node, _fail: unknown, callback: (...box: number[]) => void) =>
    callback(0, 0, SIZE.width, getHeight(node));

  readonly getParentInstance = ({ tag }: Node): Node['instance'] | undefined => this.parents.get(tag)?.instance;

  /** Returns all visible nodes with their ancestors. `front` is the topmost page or dialog with its ancestors. */
  private getVisibleNodes(): { all: Node[][]; front: Node[] } {
    const { uikit } = this;
    const all = this.rootNodes.flatMap((root) => getVisiblePaths(root)).filter((path) => !uikit || uikit.isOnTop(path));
    return { all, front: all.findLast(([node]) => isPage(node!)) ?? this.rootNodes };
  }

  /** Returns the texts on the topmost page, with the placeholders of its fields. */
  getTexts(): string[] {
    const { all, front } = this.getVisibleNodes();
    return all.filter((path) => path.includes(front[0]!)).flatMap(([node]) => getOwnTexts(node!));
  }

  /** Returns the texts outside the topmost page, such as those on the pages below it. */
  getTextsBehind(): string[] {
    const { front } = this.getVisibleNodes();
    const getNodeTexts = (node: Node): string[] =>
      node === front[0] ? [] : [...getOwnTexts(node), ...node.children.flatMap(getNodeTexts)];
    return this.rootNodes.flatMap(getNodeTexts);
  }

  /** Finds what a tap on this text or accessibility label would press. */
  private findPressable(label: string | RegExp): Node | undefined {
    const matches = (text: unknown) =>
      typeof text === 'string' && (typeof label === 'string' ? text === label : label.test(text));
    const { all, front } = this.getVisibleNodes();
    return (
      all
        // A tap reaches only the topmost page and what surrounds it, such as the tab bar.
        .filter((path) => front.includes(path.find(isPage) ?? path.at(-1)!))
        .filter(
          ([node]) =>
            matches(node!.props.accessibilityLabel) || (node!.viewName.endsWith('Text') && matches(getText(node!))),
        )
        .flat()
        .find(getPressHandler)
    );
  }

  /** Presses the element with this text or accessibility label. Returns false if there is none. */
  press(label: string | RegExp): boolean {
    const target = this.findPressable(label);
    if (!target) return false;
    this.sendCancelledTouch(target);
    getPressHandler(target)!({
      nativeEvent: { pageX: 1, pageY: 1, timestamp: this.clock.now },
      persist() {},
      stopPropagation() {},
      preventDefault() {},
    });
    return true;
  }

  /** Taps an element while another finger rests on the page. */
  tapWithSecondFinger(label: string | RegExp): void {
    const page = this.rootNodes[0]!;
    const button = this.findPressable(label)!;
    const [thumb, finger] = [page, button].map(({ tag: target }, identifier) => ({
      target,
      identifier,
      pageX: 1,
      pageY: 1,
      timestamp: this.clock.now,
    }));
    const emitTouch = ({ instance }: Node, event: string, changed: object, touches: object[]) =>
      this.emit(instance, event, { ...changed, changedTouches: [changed], touches });
    emitTouch(page, 'topTouchStart', thumb!, [thumb!]);
    emitTouch(button, 'topTouchStart', finger!, [thumb!, finger!]);
    emitTouch(button, 'topTouchEnd', finger!, [thumb!]);
  }

  /** Calls the first handler with this name, as a native view does. Returns false if no component has one. */
  callHandler(name: string): boolean {
    const handler = this.rootNodes
      .flatMap((root) => getVisiblePaths(root))
      .map(([node]) => node!.instance.memoizedProps?.[name])
      .find((callback) => callback !== undefined) as ((event: object) => void) | undefined;
    handler?.({ nativeEvent: {} });
    return handler !== undefined;
  }

  /** Sends a touch that the app notices, but that presses nothing. */
  private sendCancelledTouch({ tag: target, instance }: Node): void {
    const finger = { target, identifier: 0, pageX: 1, pageY: 1, timestamp: this.clock.now };
    const changedTouches = [finger];
    this.emit(instance, 'topTouchStart', { ...finger, changedTouches, touches: changedTouches });
    this.emit(instance, 'topTouchCancel', { ...finger, changedTouches, touches: [] });
  }
}
