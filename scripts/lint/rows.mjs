const valueOf = ({ properties }, name) => properties.find(({ key }) => key?.name === name)?.value?.value;
const names = ({ properties }, name) => properties.some(({ key }) => key?.name === name);

/** A row that may wrap stands at the top of its height, however its children are aligned, unless its lines are, too. */
const centred = {
  create: (context) => ({
    ObjectExpression(style) {
      const isHigh = names(style, 'minHeight') || names(style, 'height');
      if (valueOf(style, 'flexWrap') !== 'wrap' || valueOf(style, 'alignItems') !== 'center' || !isHigh) return;
      if (names(style, 'alignContent')) return;
      context.report({ node: style, message: "Its one line stands too high: add alignContent: 'center'." });
    },
  }),
};

export default { meta: { name: 'rows' }, rules: { centred } };
