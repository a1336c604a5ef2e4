/**
 * While a dialog is open, the library hides everything below it from screen readers. This shows it to them until the
 * returned function is called.
 */
export function revealPage(): () => void {
  const hidden = [...document.body.children].filter((element) => element.getAttribute('aria-hidden') === 'true');
  for (const element of hidden) element.removeAttribute('aria-hidden');
  return () => {
    for (const element of hidden) element.setAttribute('aria-hidden', 'true');
  };
}
