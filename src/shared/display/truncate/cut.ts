/** How many words to show, by the width of the window. */
export type BreakWords = Record<number, number>;

export const breakWords: BreakWords = { 416: 35, 541: 50, 769: 70, 1282: 90, 1901: 100, 2048: 150 };

/** The limit for the smallest listed width that the window fits into. Wider windows use the last limit. */
export function wordLimit(limits: BreakWords, width: number): number {
  const widths = Object.keys(limits).map(Number); // whole numbers come sorted
  const closest = widths.find((limit_width) => limit_width >= width) ?? widths.at(-1);
  return (closest !== undefined && limits[closest]) || Infinity;
}

const wordsOf = (text: string): string[] => text.split(/\s+/).filter(Boolean);

function textsOf(root: Node): Text[] {
  const walker = document.createTreeWalker(root, NodeFilter.SHOW_TEXT);
  const texts: Text[] = [];
  while (walker.nextNode()) texts.push(walker.currentNode as Text);
  return texts;
}

/** Removes the first marker with this name, and returns the text before it. */
export function takeMarker(root: Node, marker: string): Text | null {
  const text = textsOf(root).find(({ data }) => data.includes(marker));
  if (!text) return null;
  const place = text.data.indexOf(marker);
  text.deleteData(place, marker.length);
  text.splitText(place);
  return text;
}

/**
 * Keeps the first words of the content. Returns the text after which to remove the rest, or null if everything fits.
 */
export function cutWords(root: Node, limit: number): Text | null {
  let left = limit;
  let before: Text | null = null;
  for (const text of textsOf(root)) {
    const words = wordsOf(text.data);
    if (!words.length) continue;
    if (!left && before) return before;
    if (words.length <= left || words.length < 2) {
      left = Math.max(0, left - words.length);
      before = text;
      continue;
    }
    const first_words = words.slice(0, left).join(' ');
    text.data = (/^\s/.test(text.data) && first_words ? ' ' : '') + first_words;
    return text;
  }
  return null;
}

/**
 * Removes everything after a node, at every level up to the root. Table cells are kept, so that rows keep their shape.
 */
export function removeAfter(node: Node, root: Node): void {
  for (let at: Node | null = node; at && at !== root; at = at.parentNode) {
    while (at.nextSibling && !isCell(at.nextSibling)) at.nextSibling.remove();
    for (let next = at.nextSibling; next;) {
      const following: ChildNode | null = next.nextSibling;
      if (!isCell(next)) next.remove();
      next = following;
    }
  }
}

const isCell = (node: Node): boolean => /^T[DH]$/.test(node.nodeName);
