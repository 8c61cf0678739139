import type { Clock } from './Clock';
import type { EmitEvent, Node } from './Screen';

/**
 * Something that iOS shows on the screen: the app, a modal, or the phone's own photo album. Each view controller can
 * present only one other above itself.
 */
interface ViewController {
  name: string;
  /** React's number for the modal, if React has rendered it. */
  tag?: number;
  presented?: ViewController;
  presenter?: ViewController;
  isClosing?: boolean;
  finish?: (answer: unknown) => void;
}

const isModal = ({ viewName }: Node) => viewName.includes('ModalHostView');

/**
 * Imitates how iOS presents modals, and its own screens such as the photo album.
 *
 * If a view controller already presents another one, iOS refuses to present a second one. Dismissing a modal closes
 * only what is above that modal, if there is anything. iOS reports neither problem to the app.
 */
export class UIKit {
  /** How long the phone's own screens take to close. React's modals close at once. */
  closingMs = 500;
  private readonly app: ViewController = { name: 'the app' };
  private readonly modals = new Map<number, { controller: ViewController; isPresented: boolean }>();

  constructor(
    private readonly clock: Clock,
    /** Called with errors that iOS only writes to its log. */
    private readonly report: (fault: string) => void,
  ) {}

  get top(): ViewController {
    let top = this.app;
    while (top.presented) top = top.presented;
    return top;
  }

  /** Whether a node belongs to the topmost modal. `path` is the node with its ancestors, the root last. */
  readonly isOnTop = (path: Node[]): boolean => path.find(isModal)?.tag === this.top.tag && !this.top.finish;

  /** Opens a screen of the phone itself, such as the photo album. Resolves with the user's choice. */
  readonly openSystemScreen = (name: string): Promise<unknown> =>
    new Promise((finish) => {
      this.onMainQueue(() => {
        let top = this.app;
        while (top.presented && !top.presented.isClosing) top = top.presented;
        this.present({ name, finish }, top);
      });
    });

  /**
   * Imitates the user's choice on a screen that iOS itself shows, such as the photo picker. Returns false if that
   * screen isn't on top.
   *
   * The app gets the result while the screen is still closing, or after `fetchingMs` if the phone first has to download
   * the chosen file.
   */
  finishSystemScreen(name: string, answer: unknown, fetchingMs = 0): boolean {
    const { top } = this;
    if (!top.finish || top.name !== name || top.isClosing) return false;
    top.isClosing = true;
    if (fetchingMs) this.clock.setSystemTimeout(() => top.finish!(answer), fetchingMs);
    else top.finish(answer);
    this.clock.setSystemTimeout(() => this.dismiss(top), this.closingMs);
    return true;
  }

  /**
   * Call this after React has rendered. iOS opens and closes the modals only after everything else that the app has
   * requested at the same moment.
   */
  updateModals(roots: Node[], emit: EmitEvent): void {
    this.clock.setSystemTimeout(() => {
      const renderedTags = new Set<number>();
      const visit = (node: Node, parent: ViewController): void => {
        const controller = isModal(node) ? this.updateModal(node, parent, emit) : parent;
        if (controller !== parent) renderedTags.add(node.tag);
        // Open or close a modal before those inside it.
        for (const child of node.children) visit(child, controller);
      };
      for (const root of roots) visit(root, this.app);
      // If React removes several modals at once, iOS closes the inner one first.
      for (const [tag, modal] of [...this.modals].toReversed()) {
        if (renderedTags.has(tag)) continue;
        this.modals.delete(tag);
        if (modal.isPresented) this.dismiss(modal.controller);
      }
    }, 2);
  }

  /**
   * Opens or closes a modal. Like React Native's `RCTModalHostViewComponentView.mm`, doesn't try again if iOS refuses.
   */
  private updateModal({ tag, instance, props }: Node, parent: ViewController, emit: EmitEvent): ViewController {
    const modal = this.modals.get(tag) ?? { controller: { name: `layer ${tag}`, tag }, isPresented: false };
    const { controller } = modal;
    this.modals.set(tag, modal);
    const isVisible = props.visible === true;
    if (isVisible !== modal.isPresented) {
      modal.isPresented = isVisible;
      const hasChanged = isVisible ? this.present(controller, parent) : this.dismiss(controller);
      if (hasChanged) this.onMainQueue(() => emit(instance, isVisible ? 'topShow' : 'topDismiss', {}));
    }
    return controller;
  }

  private present(controller: ViewController, presenter: ViewController): boolean {
    if (presenter.presented) {
      this.report(
        `Attempt to present ${controller.name} on ${presenter.name}, which is presenting ${presenter.presented.name}`,
      );
      return false;
    }
    presenter.presented = controller;
    controller.presenter = presenter;
    return true;
  }

  private dismiss(controller: ViewController): boolean {
    let top = controller.presented ?? (controller.presenter && controller);
    if (!top) return false;
    // Also close everything above the modal, as iOS does.
    for (; top; top = top.presented) {
      top.presenter!.presented = undefined;
      top.presenter = undefined;
    }
    return true;
  }

  private onMainQueue(callback: () => void): void {
    this.clock.setSystemTimeout(callback, 1);
  }
}
