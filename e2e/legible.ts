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
      // A code has a box for each digit.
      .filter((field) => field.checkVisibility() && field.offsetWidth < 80 && !field.closest('input-split'))
      .map((field) => `narrow field: ${field.getAttribute('aria-label') ?? field.id}`);
    if (root.scrollWidth > root.clientWidth) problems.push(`too wide by ${root.scrollWidth - root.clientWidth}`);

    const common = (one: DOMRect, other: DOMRect): DOMRect => {
      const [left, top] = [Math.max(one.left, other.left), Math.max(one.top, other.top)];
      const [right, bottom] = [Math.min(one.right, other.right), Math.min(one.bottom, other.bottom)];
      return new DOMRect(left, top, Math.max(0, right - left), Math.max(0, bottom - top));
    };
    interface Line {
      text: Text;
      at: DOMRect;
    }
    /** Leaves out what is cut off, such as the end of a long name. */
    const visible = ({ text, at }: Line): DOMRect => {
      let seen = at;
      for (let box = text.parentElement; box && box !== root; box = box.parentElement)
        if (getComputedStyle(box).overflow !== 'visible') seen = common(seen, box.getBoundingClientRect());
      return seen;
    };
    // The lines of large figures overlap their neighbors a little, but the letters don't.
    const overlap = (one: DOMRect, other: DOMRect): boolean => {
      const { width, height } = common(one, other);
      return width > 2 && height > Math.min(one.height, other.height) / 2;
    };

    const lines: Line[] = [];
    const texts = root.ownerDocument.createTreeWalker(root, NodeFilter.SHOW_TEXT);
    const range = root.ownerDocument.createRange();
    while (texts.nextNode()) {
      const text = texts.currentNode as Text;
      // The tab bar is over the page on purpose.
      if (!text.data.trim() || text.parentElement?.closest('nav, option, svg')) continue;
      range.selectNodeContents(text);
      lines.push(...[...range.getClientRects()].map((at) => ({ text, at })));
    }
    for (const amount of lines.filter(({ text }) => /^\s*[-+]?\$[\d,.]+\s*$/.test(text.data)))
      for (const line of lines)
        if (line.text !== amount.text && overlap(line.at, amount.at) && overlap(visible(line), visible(amount)))
          problems.push(`“${line.text.data.trim()}” covers ${amount.text.data.trim()}`);
    return problems;
  });
