import { takeBack } from '../back';
import { ShellEvent } from '../shell-event';
import { ripple } from './ripple';

interface NativeModal {
  /** Pressing a button doesn't close it: the caller does. */
  close(): void;
  onOk(fn: () => void): () => void;
  onCancel(fn: () => void): () => void;
  onContentClick(fn: (event: MouseEvent) => void): () => void;
}

/** The one that shows. Another takes its place. */
let shown: HTMLDialogElement | null = null;

/**
 * A question of the shell, which can come before any page has. `content` is markup with a heading. A label that is null
 * leaves its button out; `version` chooses a layout.
 */
export function ShowModal(
  content: string,
  confirm?: string | null,
  cancel?: string | null,
  version = '1',
): NativeModal {
  const ok = new ShellEvent();
  const cancelled = new ShellEvent();
  const clicked = new ShellEvent<MouseEvent>();

  const dialog = Object.assign(document.createElement('dialog'), { className: 'qf-sheet qf-dialog native-modal' });
  dialog.dataset['version'] = version;
  const text = document.createElement('div');
  text.onclick = (event) => clicked.emit(event);
  const actions = Object.assign(document.createElement('div'), { className: 'qf-dialog-actions' });
  const button = (label: string, className: string, told: ShellEvent): void => {
    const made = Object.assign(document.createElement('button'), { type: 'button', className, textContent: label });
    made.onpointerdown = ripple;
    made.onclick = () => told.emit();
    actions.append(made);
  };
  if (cancel !== null) button(cancel || 'Cancel', 'grey-dark', cancelled);
  if (confirm !== null) button(confirm || 'OK', 'blue', ok);
  dialog.append(text, actions);

  let leave = (): void => undefined;
  let closed = false;
  // Without a way out the Escape key is none either.
  dialog.oncancel = (event) => {
    event.preventDefault();
    if (cancel !== null) cancelled.emit();
  };

  async function show(): Promise<void> {
    const { sanitizedNodes } = await import('../../shared/util/sanitize');
    if (closed) return;
    text.append(sanitizedNodes(content));
    dialog.ariaLabel = text.querySelector('h1, h2')?.textContent ?? text.textContent;
    shown?.remove();
    shown = dialog;
    document.body.append(dialog);
    dialog.showModal();
    if (cancel !== null) leave = takeBack(() => void (closed || cancelled.emit()));
  }
  void show();

  return {
    close() {
      if (closed) return;
      closed = true;
      for (const event of [ok, cancelled, clicked]) event.complete();
      dialog.remove();
      leave();
    },
    onOk: (fn) => ok.subscribe(fn),
    onCancel: (fn) => cancelled.subscribe(fn),
    onContentClick: (fn) => clicked.subscribe(fn),
  };
}
