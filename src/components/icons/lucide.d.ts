declare module 'lucide/dist/esm/icons/*' {
  /** The shapes of one drawing: each an SVG element's name and its attributes. */
  const shapes: [element: string, attributes: Record<string, string | number>][];
  export default shapes;
}
