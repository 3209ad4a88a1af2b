import { dirname, join, relative, resolve, sep } from 'node:path';

const SOURCES = join(import.meta.dirname, '../src');

/** The rooms of src by layer, from the top down. A file uses its own layer and those beneath it. */
const LAYERS = [
  ['workbench'],
  ['main.ts', 'app'],
  ['pages', 'consumer/pages', 'consumer/modals', 'biz/pages', 'biz/modals'],
  ['consumer/components', 'biz/components'],
  ['consumer/pipes', 'biz/pipes'],
  ['consumer/services', 'biz/providers'],
  ['platform'],
  ['navigation'],
  ['base', 'languages', 'settings', 'theme'],
  ['consumer/interfaces'],
];
const [WORKBENCH, , PAGES] = LAYERS;
const SERVICES = 'consumer/services';

/** Names every page, and holds those that must open without a network. */
const PAGE_TABLE = 'navigation/pages.ts';
const OPENERS_OF_THE_WORKBENCH = [PAGE_TABLE, 'app/start-up.ts'];

/** What the two kinds of services that everything rests on may know of the others: each other. */
const FOUNDATIONS = ['state', 'backend'];

/** The room that a file of src lies in, the folder within it, and the layer's number. */
function placeOf(path) {
  for (const [layer, rooms] of LAYERS.entries()) {
    const room = rooms.find((name) => path === name || path.startsWith(`${name}/`));
    if (room) return { layer, room, folder: path.slice(room.length + 1).split('/')[0] };
  }
  return undefined;
}

function objection(file, target) {
  const from = placeOf(file);
  const to = placeOf(target);
  if (!from || !to) return `${from ? target : file} lies in no room: give it one, or add its folder to the layers.`;
  if (to.layer < from.layer) return `${from.room} lies beneath ${to.room}: move what both need down.`;

  const isSameFolder = from.room === to.room && from.folder === to.folder;
  if (PAGES.includes(from.room) && PAGES.includes(to.room) && !isSameFolder) {
    return 'Pages open each other by name; what two of them compute is a service’s.';
  }
  const isFoundation = from.room === SERVICES && FOUNDATIONS.includes(from.folder);
  const isOtherService = to.layer === from.layer && !(to.room === SERVICES && FOUNDATIONS.includes(to.folder));
  if (isFoundation && isOtherService) return 'Of the services, state and backend know only each other.';
  return undefined;
}

const isType = ({ importKind, exportKind }) => importKind === 'type' || exportKind === 'type';

function isTypeOnly(node) {
  return isType(node) || (node.specifiers?.length > 0 && node.specifiers.every(isType));
}

/** Imports run one way, from the app down to what knows nothing of it. Free are types and what is loaded later. */
export const layers = {
  create(context) {
    const file = pathIn(SOURCES, context.filename);

    const targetOf = ({ source }) =>
      source?.type === 'Literal' && String(source.value).startsWith('.')
        ? pathIn(SOURCES, resolve(dirname(context.filename), source.value))
        : undefined;

    const check = (node) => {
      const target = targetOf(node);
      if (!target || file === PAGE_TABLE || isTypeOnly(node)) return;
      const message = objection(file, target);
      if (message) context.report({ node: node.source, message });
    };

    const checkLater = (node) => {
      const target = targetOf(node);
      const isOpened = target && WORKBENCH.includes(placeOf(target)?.room) && !WORKBENCH.includes(placeOf(file)?.room);
      if (isOpened && !OPENERS_OF_THE_WORKBENCH.includes(file)) {
        context.report({ node: node.source, message: 'Only the page table and the start-up open the workbench.' });
      }
    };

    return {
      ImportDeclaration: check,
      ExportNamedDeclaration: check,
      ExportAllDeclaration: check,
      ImportExpression: checkLater,
    };
  },
};

/** With slashes on every system; undefined outside the folder. */
function pathIn(folder, path) {
  const inside = relative(folder, path).split(sep).join('/');
  return inside.startsWith('..') ? undefined : inside;
}
