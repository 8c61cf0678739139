/** They load what a screen shows: by an answer's question, and by nothing else of the screen. */
const HOOKS = ['useScreenData', 'usePagedList', 'useWholeList'];

const isOfScreen = ({ resolved }) => resolved && !['global', 'module'].includes(resolved.scope.type);

const complete = {
  create(context) {
    const check = (load) => {
      const { through } = context.sourceCode.scopeManager.acquire(load);
      const names = new Set(through.filter(isOfScreen).map(({ identifier }) => identifier.name));
      for (const name of names) {
        const message = `"${name}" belongs into the question that load is given: otherwise nothing loads anew when it changes.`;
        context.report({ node: load, message });
      }
    };
    return {
      CallExpression({ callee, arguments: given }) {
        if (!HOOKS.includes(callee.name)) return;
        for (const each of given.slice(0, 2)) if (each.type === 'ArrowFunctionExpression') check(each);
      },
    };
  },
};

export default { meta: { name: 'questions' }, rules: { complete } };
