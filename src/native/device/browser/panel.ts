/**
 * The panels show what a phone's system would show, on top of the app. They look like a phone's own, so that nobody
 * takes them for a part of the app.
 */
const look = `
  dialog.phone { color-scheme: light dark; width: min(100vw - 32px, 340px); max-height: 90dvh; margin: auto; padding: 22px 20px 12px;
    border: 0; border-radius: 26px; background: light-dark(#fafafa, #2b2b2e); color: light-dark(#1b1b1d, #f1f1f3);
    font: 400 15px/1.4 system-ui, sans-serif; box-shadow: 0 10px 50px #0006; }
  dialog.phone::backdrop { background: #0007; }
  dialog.phone.sheet { width: min(100vw, 480px); max-width: none; margin-bottom: 0; border-radius: 26px 26px 0 0; }
  dialog.phone.screen { width: 100vw; height: 100dvh; max-width: none; max-height: none; border-radius: 0;
    background: linear-gradient(160deg, #27323f, #0d1117); color: #f1f1f3; padding: 56px 24px; }
  dialog.phone h2 { margin: 0 0 6px; font-size: 18px; font-weight: 600; }
  dialog.phone p { margin: 0 0 10px; white-space: pre-wrap; overflow-wrap: anywhere; }
  dialog.phone label { display: flex; align-items: center; justify-content: space-between; gap: 12px; min-height: 48px; }
  dialog.phone input { width: 22px; height: 22px; }
  dialog.phone input[type=search] { box-sizing: border-box; width: 100%; height: 44px; padding: 0 16px; border: 0; border-radius: 22px;
    background: #ffffff26; color: inherit; font: inherit; }
  dialog.phone menu { display: flex; flex-wrap: wrap; justify-content: end; gap: 4px; margin: 8px 0 0; padding: 0; }
  dialog.phone button { min-height: 44px; padding: 8px 14px; border: 0; border-radius: 22px; background: none; color: inherit;
    font: 600 15px/1.3 system-ui, sans-serif; }
  dialog.phone:not(.alert) menu { display: grid; justify-content: stretch; gap: 8px; margin-top: 12px; }
  dialog.phone:not(.alert) button { width: 100%; border-radius: 16px; background: light-dark(#ececee, #3c3c40); text-align: center; }
  dialog.phone.screen button { background: #ffffff26; }
`;

interface Panel<A extends string> {
  title: string;
  text?: string;
  body?: Node[];
  actions: readonly A[];
  form?: 'alert' | 'sheet' | 'screen';
}

let styled = false;

/**
 * Creates an element without the framework, because panels have to work before the app has started, and after it has
 * failed.
 */
export function element<T extends keyof HTMLElementTagNameMap>(
  tag: T,
  fields: Partial<HTMLElementTagNameMap[T]> = {},
  ...children: (Node | string)[]
): HTMLElementTagNameMap[T] {
  const made = Object.assign(document.createElement(tag), fields);
  made.append(...children);
  return made;
}

/** Returns the label of the pressed button, or null if the panel was closed. */
export function ask<A extends string>({
  title,
  text,
  body = [],
  actions,
  form = 'alert',
}: Panel<A>): Promise<A | null> {
  if (!styled) {
    const sheet = new CSSStyleSheet();
    sheet.replaceSync(look);
    document.adoptedStyleSheets.push(sheet);
    styled = true;
  }
  return new Promise((resolve) => {
    const buttons = actions.map((name) =>
      element('button', { type: 'button', onclick: () => panel.close(name) }, name),
    );
    const panel = element(
      'dialog',
      { className: `phone ${form}`, ariaLabel: title },
      element('h2', {}, title),
      ...(text ? [element('p', {}, text)] : []),
      ...body,
      element('menu', {}, ...buttons),
    );
    panel.onclose = () => {
      panel.remove();
      resolve((panel.returnValue as A) || null);
    };
    document.body.append(panel);
    panel.showModal();
  });
}
