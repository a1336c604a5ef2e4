/** The tabs inside a card's block. The address of each link names the pane that it shows. */
export class CCSection {
  private readonly _ended = new AbortController();

  constructor(private readonly _host: HTMLElement) {
    for (const link of _host.querySelectorAll<HTMLAnchorElement>('.main-content .top-nav a'))
      link.addEventListener('click', (event) => this._Select(event, link), { signal: this._ended.signal });
    this._Mark();
  }

  Destroy(): void {
    this._ended.abort();
  }

  private _Select(event: Event, link: HTMLAnchorElement): void {
    event.preventDefault();
    const pane = link.getAttribute('href')?.slice(1) ?? '';
    for (const element of this._host.querySelectorAll('.top-nav .nav-content a, .main-content .content'))
      element.classList.remove('selected');
    link.classList.add('selected');
    if (pane) this._host.querySelector(`.main-content .${CSS.escape(pane)}`)?.classList.add('selected');
    this._Mark();
  }

  /** Tells screen readers which tab is selected. */
  private _Mark(): void {
    for (const link of this._host.querySelectorAll('.top-nav .nav-content a'))
      link.ariaCurrent = link.classList.contains('selected') ? 'true' : null;
  }
}
