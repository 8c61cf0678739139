const valueOf = ({ properties }, name) => properties.find(({ key }) => key?.name === name)?.value?.value;
const names = ({ properties }, name) => properties.some(({ key }) => key?.name === name);

/**
 * Reports rows that wrap and have a minimum height, but don't centre their lines: a single line would stick to the top,
 * whatever `alignItems` says.
 */
const centred = {
  create: (context) => ({
    ObjectExpression(style) {
      const isHigh = names(style, 'minHeight') || names(style, 'height');
      if (valueOf(style, 'flexWrap') !== 'wrap' || valueOf(style, 'alignItems') !== 'center' || !isHigh) return;
      if (names(style, 'alignContent')) return;
      context.report({
        node: style,
        message: "A single line would stick to the top of this row: add alignContent: 'center'.",
      });
    },
  }),
};

export default { meta: { name: 'rows' }, rules: { centred } };
