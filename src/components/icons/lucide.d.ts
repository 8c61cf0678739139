declare module 'lucide/dist/esm/icons/*' {
  /** The SVG elements of an icon, each with its attributes. */
  const shapes: [element: string, attributes: Record<string, string | number>][];
  export default shapes;
}
