import type { Clock } from './Clock';
import type { Node, Tell } from './Screen';

/** Where something stands on an iPhone: each shows at most one other over itself. */
interface Controller {
  name: string;
  /** Of a layer that React draws. */
  tag?: number;
  over?: Controller;
  under?: Controller;
  isLeaving?: boolean;
  answer?: (answer: unknown) => void;
}

const isLayer = ({ viewName }: Node) => viewName.includes('ModalHostView');

/**
 * How an iPhone shows layers over an app, and what it opens there by itself, such as its album. It refuses a second one over
 * the same, and takes away what lies over a layer rather than the layer itself. In both cases the app isn't told.
 */
export class UIKit {
  /** How long the phone's own take to go. Those that React draws do so at once. */
  closingMs = 500;
  private readonly app: Controller = { name: 'the app' };
  private readonly layers = new Map<number, { controller: Controller; isPresented: boolean }>();

  constructor(
    private readonly clock: Clock,
    /** Hears what iPhones only write into their log. */
    private readonly report: (fault: string) => void,
  ) {}

  get front(): Controller {
    let front = this.app;
    while (front.over) front = front.over;
    return front;
  }

  /** Whether it lies in front; given with what it lies in, from the inside out. */
  readonly shows = (path: Node[]): boolean => path.find(isLayer)?.tag === this.front.tag && !this.front.answer;

  /** Opens something of the phone's own, and waits for what people answer. */
  readonly open = (name: string): Promise<unknown> =>
    new Promise((answer) => {
      this.onMainQueue(() => {
        let top = this.app;
        while (top.over && !top.over.isLeaving) top = top.over;
        this.present({ name, answer }, top);
      });
    });

  /**
   * What people do with what the phone has opened, once it lies in front. The app hears of it while that still goes, or so
   * much later when the phone has to fetch what was chosen. Tells whether there is any such thing.
   */
  answer(name: string, answer: unknown, fetchingMs = 0): boolean {
    const { front } = this;
    if (!front.answer || front.name !== name || front.isLeaving) return false;
    front.isLeaving = true;
    if (fetchingMs) this.clock.later(() => front.answer!(answer), fetchingMs);
    else front.answer(answer);
    this.clock.later(() => this.dismiss(front), this.closingMs);
    return true;
  }

  /** React has drawn something new, which arrives after all that was asked for in the same moment. */
  draw(roots: Node[], tell: Tell): void {
    this.clock.later(() => {
      const drawn = new Set<number>();
      const mount = (node: Node, around: Controller): void => {
        const controller = isLayer(node) ? this.mount(node, around, tell) : around;
        if (controller !== around) drawn.add(node.tag);
        // A layer comes or goes before what lies in it.
        for (const child of node.children) mount(child, controller);
      };
      for (const root of roots) mount(root, this.app);
      // Of those that React takes out together, the inner one goes first.
      for (const [tag, layer] of [...this.layers].toReversed()) {
        if (drawn.has(tag)) continue;
        this.layers.delete(tag);
        if (layer.isPresented) this.dismiss(layer.controller);
      }
    }, 2);
  }

  /** RCTModalHostViewComponentView.mm: it takes for granted that what it asks for is done. */
  private mount({ tag, instance, props }: Node, around: Controller, tell: Tell): Controller {
    const layer = this.layers.get(tag) ?? { controller: { name: `layer ${tag}`, tag }, isPresented: false };
    const { controller } = layer;
    this.layers.set(tag, layer);
    const isWanted = props.visible === true;
    if (isWanted !== layer.isPresented) {
      layer.isPresented = isWanted;
      const isDone = isWanted ? this.present(controller, around) : this.dismiss(controller);
      if (isDone) this.onMainQueue(() => tell(instance, isWanted ? 'topShow' : 'topDismiss', {}));
    }
    return controller;
  }

  private present(controller: Controller, under: Controller): boolean {
    if (under.over) {
      this.report(`Attempt to present ${controller.name} on ${under.name}, which is presenting ${under.over.name}`);
      return false;
    }
    under.over = controller;
    controller.under = under;
    return true;
  }

  private dismiss(controller: Controller): boolean {
    let top = controller.over ?? (controller.under && controller);
    if (!top) return false;
    // With all that lies over it.
    for (; top; top = top.over) {
      top.under!.over = undefined;
      top.under = undefined;
    }
    return true;
  }

  private onMainQueue(work: () => void): void {
    this.clock.later(work, 1);
  }
}
