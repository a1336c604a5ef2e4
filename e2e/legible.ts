import type { Locator } from '@playwright/test';

/** Acts as if the member had chosen large text in the phone's settings. */
export const enlargeText = (content: Locator): Promise<void> =>
  content.evaluate((element) => void (element.ownerDocument.documentElement.style.fontSize = '135%'));

/**
 * What members couldn't read or fill in: text over an amount, narrow fields, and whatever is wider than its page or
 * dialog.
 */
export const illegible = (content: Locator): Promise<string[]> =>
  content.evaluate((root) => {
    const fields = [...root.querySelectorAll<HTMLElement>('input:not([type]), [type=text], textarea, select')];
    const problems = fields
      .filter((field) => field.checkVisibility() && field.clientWidth < 80)
      .map((field) => `narrow field: ${field.getAttribute('aria-label') ?? field.id}`);
    if (root.scrollWidth > root.clientWidth) problems.push(`too wide by ${root.scrollWidth - root.clientWidth}`);

    const common = (one: DOMRect, other: DOMRect): DOMRect => {
      const [left, top] = [Math.max(one.left, other.left), Math.max(one.top, other.top)];
      const [right, bottom] = [Math.min(one.right, other.right), Math.min(one.bottom, other.bottom)];
      return new DOMRect(left, top, Math.max(0, right - left), Math.max(0, bottom - top));
    };
    /** The lines of a text, without what is cut off. */
    const linesOf = (text: Text): DOMRect[] => {
      const range = root.ownerDocument.createRange();
      range.selectNodeContents(text);
      let lines = [...range.getClientRects()];
      for (let box = text.parentElement; box && box !== root; box = box.parentElement) {
        if (getComputedStyle(box).overflow === 'visible') continue;
        const edges = box.getBoundingClientRect();
        lines = lines.map((line) => common(line, edges));
      }
      return lines.filter(({ width, height }) => width > 1 && height > 1);
    };
    const lines: { text: string; at: DOMRect }[] = [];
    const texts = root.ownerDocument.createTreeWalker(root, NodeFilter.SHOW_TEXT);
    while (texts.nextNode()) {
      const node = texts.currentNode as Text;
      const text = node.data.trim();
      const around = node.parentElement;
      // The tab bar is over the page on purpose.
      if (text && around?.checkVisibility() && !around.closest('nav, option, svg'))
        lines.push(...linesOf(node).map((at) => ({ text, at })));
    }
    for (const amount of lines.filter(({ text }) => /^[-+]?\$[\d,.]+$/.test(text)))
      for (const { text, at } of lines) {
        const { width, height } = common(at, amount.at);
        // The lines of large figures overlap their neighbors a little, but the letters don't.
        if (text !== amount.text && width > 2 && height > Math.min(at.height, amount.at.height) / 2)
          problems.push(`“${text}” covers ${amount.text}`);
      }
    return problems;
  });
