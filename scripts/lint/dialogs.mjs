/**
 * Functions that show a dialog for the page that is visible at this moment. After an `await`, that may be another page.
 *
 * The number says how many arguments a call after an `await` needs. The third argument of `sendExactlyOnce` is the
 * `DialogOrigin` of the press. `Infinity` means that such a call is never allowed, unless the dialog is `isGlobal`.
 */
const ARGUMENTS_WITH_ORIGIN = new Map([
  ['presentAlert', Infinity],
  ['createDialogOrigin', Infinity],
  ['sendExactlyOnce', 3],
]);

/** Functions passed to these methods run later. */
const ASYNC_CALLBACKS = ['then', 'catch', 'finally'];

const isFunction = (node) => /Function/.test(node.type);

const isExit = ({ type }) => type === 'ReturnStatement' || type === 'ThrowStatement';

/** Whether the dialog is marked `isGlobal`: such a dialog may appear on any page. */
const isGlobalDialog = ({ properties = [] }) => properties.some(({ key }) => key?.name === 'isGlobal');

const lacksOrigin = (call, place) =>
  place !== undefined && call.arguments.length < place && !call.arguments.some(isGlobalDialog);

/**
 * Whether the code at `node` may run after the `await` at `wait`. False if they are in different branches, or if the
 * function ends in between.
 */
function mayRunAfter(wait, node) {
  const way = new Set();
  for (let each = node; each && !isFunction(each); each = each.parent) way.add(each);
  let isOver = false;
  let from = wait;
  while (from.parent && !way.has(from.parent)) {
    from = from.parent;
    isOver ||= isExit(from) || (from.type === 'BlockStatement' && from.body.some(isExit));
  }
  const { type, consequent, alternate, block } = from.parent ?? {};
  // The code in `catch` may always run after an `await` in `try`: the `await` may fail before the block returns.
  if (type === 'TryStatement' && from === block) return true;
  const isChoice = type === 'IfStatement' || type === 'ConditionalExpression';
  return !isOver && !(isChoice && from === consequent && way.has(alternate)) && type !== 'SwitchStatement';
}

function functionNamed(name, scope) {
  for (let each = scope; each; each = each.upper) {
    const definition = each.set.get(name)?.defs[0];
    if (definition?.type === 'Variable') return definition.node.init;
    if (definition) return definition.type === 'FunctionName' ? definition.node : undefined;
  }
  return undefined;
}

/**
 * Reports dialogs that are shown after an `await` without the `DialogOrigin` of the press: by then the user may be on
 * another page, or doing something else.
 */
const afterWaiting = {
  create(context) {
    const { sourceCode } = context;
    const functions = [];
    /**
     * Functions of the checked file that show a dialog without a `DialogOrigin`, and how many arguments a call after an
     * `await` needs.
     */
    const ownFunctions = new Map();
    const lateCalls = [];

    const enter = (node) => {
      const { callee } = node.parent;
      functions.push({ node, isLate: ASYNC_CALLBACKS.includes(callee?.property?.name), waits: [] });
    };
    const leave = () => void functions.pop();
    return {
      ArrowFunctionExpression: enter,
      'ArrowFunctionExpression:exit': leave,
      FunctionExpression: enter,
      'FunctionExpression:exit': leave,
      FunctionDeclaration: enter,
      'FunctionDeclaration:exit': leave,
      'AwaitExpression:exit'(node) {
        // Loading the app's own code with `import()` is not counted as waiting: it takes time only once.
        if (node.argument.type !== 'ImportExpression') functions.at(-1)?.waits.push(node);
      },
      'CallExpression:exit'(node) {
        const within = functions.at(-1);
        if (!within || node.callee.type !== 'Identifier') return;
        if (within.isLate || within.waits.some((wait) => mayRunAfter(wait, node))) lateCalls.push(node);
        else if (lacksOrigin(node, ARGUMENTS_WITH_ORIGIN.get(node.callee.name))) {
          const place = within.node.params.indexOf(node.parent) + 1 || Infinity;
          ownFunctions.set(within.node, Math.max(place, ownFunctions.get(within.node) ?? 0));
        }
      },
      'Program:exit'() {
        for (const node of lateCalls) {
          const { name } = node.callee;
          const called = functionNamed(name, sourceCode.getScope(node));
          if (!lacksOrigin(node, ARGUMENTS_WITH_ORIGIN.get(name) ?? ownFunctions.get(called))) continue;
          context.report({
            node,
            message:
              'The user may be on another page by now: show the dialog with the DialogOrigin of the press that started this.',
          });
        }
      },
    };
  },
};

/**
 * Reports actions on one row of a list that run without the row's id: while one of them runs, the buttons of all other
 * rows would be blocked.
 */
const perRow = {
  create(context) {
    const { sourceCode } = context;

    /**
     * Returns the component or hook that called `useOneAtATime` to get this `run`. Undefined if `run` comes from
     * elsewhere.
     */
    function ownerOf(run, scope) {
      for (let each = scope; each; each = each.upper) {
        const definition = each.set.get(run.object?.name ?? run.name)?.defs[0];
        if (!definition) continue;
        const isOwn = definition.node.init?.callee?.name === 'useOneAtATime';
        const name = run.property?.name ?? definition.name.parent.key?.name;
        return isOwn && name === 'run' ? each.variableScope.block : undefined;
      }
      return undefined;
    }

    /** Whether the parameter at this position is an id, or an object whose id the function uses or passes on. */
    function hasId(taker, place, seen = new Set()) {
      const taken = taker.params[place];
      if (!taken || seen.has(taken)) return false;
      seen.add(taken);
      const { name, properties } = taken.left ?? taken;
      if (properties) return properties.some(({ key }) => isId(key?.name));
      const { references } = sourceCode.getDeclaredVariables(taker).find((each) => each.name === name) ?? {};
      return (
        isId(name) ||
        references.some(({ identifier }) => {
          const { object, property, callee, arguments: handed = [] } = identifier.parent;
          if (object === identifier) return isId(property.name);
          const next = callee && functionNamed(callee.name, sourceCode.getScope(identifier));
          return next?.params !== undefined && hasId(next, handed.indexOf(identifier), seen);
        })
      );
    }

    return {
      VariableDeclarator(node) {
        if (node.init?.callee?.name !== 'useOneAtATime') return;
        const busy = sourceCode.getDeclaredVariables(node).find(({ defs }) => defs[0].name.parent.key?.name === 'busy');
        for (const { identifier } of busy?.references ?? []) {
          if (!isInRow(identifier)) continue;
          const message = 'Use isBusy(row.id), or isBusy with a constant: otherwise one busy row blocks all others.';
          context.report({ node: identifier, message });
        }
      },
      CallExpression(node) {
        if (node.arguments.length !== 1) return;
        const scope = sourceCode.getScope(node);
        const owner = ownerOf(node.callee, scope);
        if (!owner) return;
        const [action] = node.arguments;
        const { references } = scope;
        const used = isFunction(action)
          ? sourceCode.scopeManager.acquire(action).through
          : references.filter(({ identifier }) => identifier.start >= action.start && identifier.end <= action.end);
        const given = used.find(({ resolved }) => {
          const [definition] = resolved?.defs ?? [];
          if (definition?.type !== 'Parameter' || !isWithin(definition.node, owner)) return false;
          const place = definition.node.params.findIndex(({ range }) => range[1] >= definition.name.range[1]);
          return isRow(definition.node) || hasId(definition.node, place);
        });
        if (!given) return;
        context.report({
          node,
          message: `Pass the id first, as in run(row.id, …), because "${given.identifier.name}" is one of several rows: otherwise one busy row blocks all others. Pass a constant if only one may run at a time.`,
        });
      },
    };
  },
};

const isId = (name) => /(^|_)(id|uuid)$|(Id|Uuid)$/.test(name);

/** Whether this function renders the rows of a list. */
const isRow = ({ parent }) => parent.callee?.property?.name === 'map' || parent.parent?.name?.name === 'renderItem';

function isInRow(node) {
  for (let each = node.parent; each; each = each.parent) if (isFunction(each) && isRow(each)) return true;
  return false;
}

function isWithin(node, owner) {
  for (let each = node.parent; each; each = each.parent) if (each === owner) return true;
  return false;
}

export default { meta: { name: 'dialogs' }, rules: { afterWaiting, perRow } };
