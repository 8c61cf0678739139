/** Hooks that load data for a screen. They load again when their query changes. */
const HOOKS = ['useScreenData', 'usePagedList', 'useWholeList', 'useLatestResult'];

const isOfScreen = (variable) => variable && !['global', 'module'].includes(variable.scope.type);

function variableOf(name, scope) {
  for (let each = scope; each; each = each.upper) if (each.set.has(name)) return each.set.get(name);
  return undefined;
}

/**
 * The functions of an `ExactlyOnceAction`. Two actions count as the same if their data is the same, so these functions
 * may use only that data.
 */
const ACTION_FUNCTIONS = ['send', 'loadServerState'];

const complete = {
  create(context) {
    const { sourceCode } = context;

    /** Returns the function itself, or the function that a variable of the screen holds. */
    function functionOf(node) {
      if (/Function/.test(node.type)) return node;
      const variable = node.type === 'Identifier' && variableOf(node.name, sourceCode.getScope(node));
      const definition = isOfScreen(variable) && variable.defs[0]?.node;
      const value = definition?.type === 'VariableDeclarator' ? definition.init : definition;
      return value && /Function/.test(value.type) ? value : undefined;
    }

    /** Returns the variables of the screen that a function uses, also through the screen's other functions. */
    function screenVariablesIn(load, seen = new Set()) {
      if (seen.has(load)) return [];
      seen.add(load);
      return sourceCode.scopeManager.acquire(load).through.flatMap(({ resolved, identifier, isTypeReference }) => {
        if (!isOfScreen(resolved) || isTypeReference || isStatementOrRef(identifier)) return [];
        if (identifier.parent.callee !== identifier) return resolved;
        const called = functionOf(identifier);
        return called ? screenVariablesIn(called, seen) : [];
      });
    }

    function checkAction(func) {
      if (func.type === 'Identifier' && isOfScreen(variableOf(func.name, sourceCode.getScope(func)))) {
        context.report({
          node: func,
          message: 'Write the function here, so that lint can check that it uses only the data of the action.',
        });
      }
      if (func.type !== 'ArrowFunctionExpression') return;
      const { through } = sourceCode.scopeManager.acquire(func);
      const taken = through.filter(({ resolved, identifier }) => isOfScreen(resolved) && !isCallOrRef(identifier));
      for (const name of new Set(taken.map(({ identifier }) => identifier.name))) {
        const message = `Put "${name}" into the data of the action, such as its content: otherwise a changed value counts as the same action, and may not be sent.`;
        context.report({ node: func, message });
      }
    }

    return {
      CallExpression({ callee, arguments: given }) {
        if (!HOOKS.includes(callee.name)) return;
        const load = given.slice(0, 2).find(functionOf);
        if (!load) return;
        const query = load === given[0] ? '' : sourceCode.getText(given[0]);
        // The hook doesn't notice if a function in the query has changed. So check these functions in the same way as
        // `load`.
        const loads = [load, ...(given[0].properties ?? []).map(({ value }) => value)].flatMap(
          (each) => (each && functionOf(each)) ?? [],
        );
        for (const { name } of new Set(loads.flatMap((each) => screenVariablesIn(each)))) {
          if (new RegExp(`(?<![.\\w])${name}\\b`).test(query)) continue;
          const message = `Put "${name}" into the query, the first argument of the hook: otherwise the data isn't loaded again when it changes.`;
          context.report({ node: load, message });
        }
      },
      ObjectExpression({ properties }) {
        const named = new Map(properties.map(({ key, value }) => [key?.name, value]));
        if (!named.has('send') || !['kind', 'target', 'content'].some((name) => named.has(name))) return;
        for (const func of ACTION_FUNCTIONS.flatMap((name) => named.get(name) ?? [])) checkAction(func);
      },
    };
  },
};

/**
 * Whether this is a call whose result nothing uses, such as `show(answer);`, or the `current` value of a ref, which is
 * never outdated.
 */
function isStatementOrRef(identifier) {
  const { parent } = identifier;
  const isMember = parent.type === 'MemberExpression' && parent.object === identifier;
  if (isMember && parent.property.name === 'current') return true;
  const callee = isMember ? parent : identifier;
  return callee.parent.callee === callee && callee.parent.parent.type === 'ExpressionStatement';
}

/** Whether this variable is called, or is a ref whose `current` value is read. */
const isCallOrRef = (identifier) =>
  identifier.parent.callee === identifier ||
  (identifier.parent.object === identifier && identifier.parent.property.name === 'current');

export default { meta: { name: 'queries' }, rules: { complete } };
