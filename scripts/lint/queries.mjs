/** They load what a screen shows, by a question that tells one answer from another. */
const HOOKS = ['useScreenData', 'usePagedList', 'useWholeList', 'useLatest'];

const isOfScreen = (variable) => variable && !['global', 'module'].includes(variable.scope.type);

function variableOf(name, scope) {
  for (let each = scope; each; each = each.upper) if (each.set.has(name)) return each.set.get(name);
  return undefined;
}

/** What a deed does, by what stands in it: `settle` could not tell two of them apart by anything else. */
const OF_DEEDS = ['send', 'loadServerState'];

const complete = {
  create(context) {
    const { sourceCode } = context;

    /** The function that is written here, or that a name of the screen stands for. */
    function functionOf(node) {
      if (/Function/.test(node.type)) return node;
      const variable = node.type === 'Identifier' && variableOf(node.name, sourceCode.getScope(node));
      const definition = isOfScreen(variable) && variable.defs[0]?.node;
      const stoodFor = definition?.type === 'VariableDeclarator' ? definition.init : definition;
      return stoodFor && /Function/.test(stoodFor.type) ? stoodFor : undefined;
    }

    /** What a function knows of the screen, also by way of the screen's other functions whose answers it uses. */
    function knownTo(load, seen = new Set()) {
      if (seen.has(load)) return [];
      seen.add(load);
      return sourceCode.scopeManager.acquire(load).through.flatMap(({ resolved, identifier, isTypeReference }) => {
        if (!isOfScreen(resolved) || isTypeReference || isDone(identifier)) return [];
        if (identifier.parent.callee !== identifier) return resolved;
        const called = functionOf(identifier);
        return called ? knownTo(called, seen) : [];
      });
    }

    function checkDeed(does) {
      if (does.type === 'Identifier' && isOfScreen(variableOf(does.name, sourceCode.getScope(does)))) {
        context.report({ node: does, message: 'Write it here, so that it can be seen to take all from the deed.' });
      }
      if (does.type !== 'ArrowFunctionExpression') return;
      const { through } = sourceCode.scopeManager.acquire(does);
      const taken = through.filter(({ resolved, identifier }) => isOfScreen(resolved) && !isAsked(identifier));
      for (const name of new Set(taken.map(({ identifier }) => identifier.name))) {
        const message = `"${name}" belongs into the deed, such as its content: otherwise a correction is taken for what was sent before.`;
        context.report({ node: does, message });
      }
    }

    return {
      CallExpression({ callee, arguments: given }) {
        if (!HOOKS.includes(callee.name)) return;
        const load = given.slice(0, 2).find(functionOf);
        if (!load) return;
        const question = load === given[0] ? '' : sourceCode.getText(given[0]);
        // A function that comes along with the question tells none apart.
        const loads = [load, ...(given[0].properties ?? []).map(({ value }) => value)].flatMap(
          (each) => (each && functionOf(each)) ?? [],
        );
        for (const { name } of new Set(loads.flatMap((each) => knownTo(each)))) {
          if (new RegExp(`(?<![.\\w])${name}\\b`).test(question)) continue;
          const message = `"${name}" belongs into the question that load is given: otherwise nothing loads anew when it changes.`;
          context.report({ node: load, message });
        }
      },
      ObjectExpression({ properties }) {
        const named = new Map(properties.map(({ key, value }) => [key?.name, value]));
        if (!named.has('send') || !['kind', 'of', 'content'].some((name) => named.has(name))) return;
        for (const does of OF_DEEDS.flatMap((name) => named.get(name) ?? [])) checkDeed(does);
      },
    };
  },
};

/** `show(answer);` alone does something, and `presses.current` of a ref is the present value at any time. */
function isDone(identifier) {
  const { parent } = identifier;
  const isMember = parent.type === 'MemberExpression' && parent.object === identifier;
  if (isMember && parent.property.name === 'current') return true;
  const callee = isMember ? parent : identifier;
  return callee.parent.callee === callee && callee.parent.parent.type === 'ExpressionStatement';
}

/** `show(answer)`, or `presses.current` of a ref. */
const isAsked = (identifier) =>
  identifier.parent.callee === identifier ||
  (identifier.parent.object === identifier && identifier.parent.property.name === 'current');

export default { meta: { name: 'queries' }, rules: { complete } };
