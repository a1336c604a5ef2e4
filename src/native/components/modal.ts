import { goBack, takeBack } from '../back';
import { ShellEvent } from '../shell-event';
import { ripple } from './ripple';

interface NativeModal {
  /** The buttons don't close the dialog: the caller does. */
  close(): void;
  onOk(fn: () => void): () => void;
  onCancel(fn: () => void): () => void;
  onContentClick(fn: (event: MouseEvent) => void): () => void;
}

/** The open dialog. A new one replaces it. */
let shown: HTMLDialogElement | null = null;

/**
 * A question from the shell, which may be needed before any page is there. `content` is markup with a heading. A label
 * that is null leaves out its button; `version` chooses a layout.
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
  const button = (label: string, className: string, pressed: ShellEvent): void => {
    const element = Object.assign(document.createElement('button'), { type: 'button', className, textContent: label });
    element.onpointerdown = ripple;
    element.onclick = () => pressed.emit();
    actions.append(element);
  };
  if (cancel !== null) button(cancel || 'Cancel', 'qf-button grey-dark', cancelled);
  if (confirm !== null) button(confirm || 'OK', 'qf-button', ok);
  dialog.append(text, actions);

  let closed = false;
  const leave = (): void => void (closed || cancelled.emit());
  // A dialog without a cancel button can't be left with the Escape key either.
  dialog.oncancel = (event) => {
    event.preventDefault();
    if (cancel !== null) cancelled.emit();
  };
  // Some browsers close it at the second Escape, even though the first was prevented.
  dialog.onclose = () => {
    if (dialog.isConnected) dialog.showModal();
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
    // With large text, the button that gets the focus is far below the heading.
    dialog.scrollTop = 0;
    if (cancel !== null) takeBack(leave);
  }
  void show();

  return {
    close() {
      if (closed) return;
      closed = true;
      for (const event of [ok, cancelled, clicked]) event.complete();
      dialog.remove();
      goBack(leave);
    },
    onOk: (fn) => ok.subscribe(fn),
    onCancel: (fn) => cancelled.subscribe(fn),
    onContentClick: (fn) => clicked.subscribe(fn),
  };
}
