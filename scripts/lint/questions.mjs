/** They load what a screen shows: by an answer's question, and by nothing else of the screen. */
const HOOKS = ['useScreenData', 'usePagedList', 'useWholeList'];

/** It also does things for a screen, and may call the screen's functions; what it knows comes by its question, too. */
const DOING_HOOK = 'useLatest';

const isOfScreen = ({ resolved }) => resolved && !['global', 'module'].includes(resolved.scope.type);

/** `show(answer)`, or `presses.current` of a ref, whose value is the present one at any time. */
const isDone = ({ identifier }) => {
  const { parent } = identifier;
  return parent.callee === identifier || (parent.object === identifier && parent.property.name === 'current');
};

const complete = {
  create(context) {
    const check = (load, mayDo) => {
      const { through } = context.sourceCode.scopeManager.acquire(load);
      const taken = through.filter((reference) => isOfScreen(reference) && !(mayDo && isDone(reference)));
      const names = new Set(taken.map(({ identifier }) => identifier.name));
      for (const name of names) {
        const message = `"${name}" belongs into the question that load is given: otherwise nothing loads anew when it changes.`;
        context.report({ node: load, message });
      }
    };
    return {
      CallExpression({ callee, arguments: given }) {
        const mayDo = callee.name === DOING_HOOK;
        if (!mayDo && !HOOKS.includes(callee.name)) return;
        for (const each of given.slice(0, 2)) if (each.type === 'ArrowFunctionExpression') check(each, mayDo);
      },
    };
  },
};

export default { meta: { name: 'questions' }, rules: { complete } };
