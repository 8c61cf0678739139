/**
 * They know what people see at the press, and no more once something was waited for: unless that press comes along, as the
 * argument of this number.
 */
const AT_THE_PRESS = new Map([
  ['presentAlert', Infinity],
  ['createDialogOrigin', Infinity],
  ['sendExactlyOnce', 3],
]);

/** What is given to these runs later. */
const LATER = ['then', 'catch', 'finally'];

const isFunction = (node) => /Function/.test(node.type);

const endsThere = ({ type }) => type === 'ReturnStatement' || type === 'ThrowStatement';

/** What `stays` is for whoever is there, wherever they are. */
const staysBy = ({ properties = [] }) => properties.some(({ key }) => key?.name === 'isGlobal');

const beginsAtPress = (call, place) =>
  place !== undefined && call.arguments.length < place && !call.arguments.some(staysBy);

/** Whether what comes after `wait` in the same function may follow it, rather than stand in for it. */
function leadsTo(wait, node) {
  const way = new Set();
  for (let each = node; each && !isFunction(each); each = each.parent) way.add(each);
  let isOver = false;
  let from = wait;
  while (from.parent && !way.has(from.parent)) {
    from = from.parent;
    isOver ||= endsThere(from) || (from.type === 'BlockStatement' && from.body.some(endsThere));
  }
  const { type, consequent, alternate, block } = from.parent ?? {};
  // Whatever has failed leads here, too.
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

/** What is asked or told after people have waited may meet them at something else: it goes by way of its matter. */
const late = {
  create(context) {
    const { sourceCode } = context;
    const functions = [];
    /** The same for functions that are written here. */
    const ofPress = new Map();
    const lateCalls = [];

    const enter = (node) => {
      const { callee } = node.parent;
      functions.push({ node, isLate: LATER.includes(callee?.property?.name), waits: [] });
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
        // The app's own code: people wait for it only once.
        if (node.argument.type !== 'ImportExpression') functions.at(-1)?.waits.push(node);
      },
      'CallExpression:exit'(node) {
        const within = functions.at(-1);
        if (!within || node.callee.type !== 'Identifier') return;
        if (within.isLate || within.waits.some((wait) => leadsTo(wait, node))) lateCalls.push(node);
        else if (beginsAtPress(node, AT_THE_PRESS.get(node.callee.name))) {
          const place = within.node.params.indexOf(node.parent) + 1 || Infinity;
          ofPress.set(within.node, Math.max(place, ofPress.get(within.node) ?? 0));
        }
      },
      'Program:exit'() {
        for (const node of lateCalls) {
          const { name } = node.callee;
          const called = functionNamed(name, sourceCode.getScope(node));
          if (!beginsAtPress(node, AT_THE_PRESS.get(name) ?? ofPress.get(called))) continue;
          context.report({
            node,
            message: 'People may be at something else by now: tell it by way of the matter that began at their press.',
          });
        }
      },
    };
  },
};

/** What is done with one of several things is named by it, so that nobody waits for another one. */
const each = {
  create(context) {
    const { sourceCode } = context;

    /** The component or hook whose `useOneAtATime` this function runs things in. */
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

    /** Whether what a function takes in this place has an id, for itself or for those whom it hands it to. */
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
          const message = 'Ask isBusy(row.id) or isBusy of a constant: otherwise all rows wait for each other.';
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
          message: `Name what it is done with, as in run(row.id, …), since "${given.identifier.name}" is one of several. A constant says that only one is done at a time.`,
        });
      },
    };
  },
};

const isId = (name) => /(^|_)(id|uuid)$|(Id|Uuid)$/.test(name);

/** It draws each thing of a list. */
const isRow = ({ parent }) => parent.callee?.property?.name === 'map' || parent.parent?.name?.name === 'renderItem';

function isInRow(node) {
  for (let each = node.parent; each; each = each.parent) if (isFunction(each) && isRow(each)) return true;
  return false;
}

function isWithin(node, owner) {
  for (let each = node.parent; each; each = each.parent) if (each === owner) return true;
  return false;
}

export default { meta: { name: 'dialogs' }, rules: { late, each } };
