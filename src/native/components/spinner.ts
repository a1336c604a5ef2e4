/** The older application looks at this element, too: the class "hidden" means that it is hidden. */
const id = 'app-spinner';

export function ShowSpinner(): void {
  let spinner = document.getElementById(id);
  if (!spinner) {
    spinner = Object.assign(document.createElement('div'), { id, role: 'progressbar', ariaLabel: 'Please wait' });
    document.body.append(spinner);
  }
  spinner.className = 'loadactive';
}

export const HideSpinner = (): void => void document.getElementById(id)?.setAttribute('class', 'hidden');
