// Does what a phone does after an update: if the new bundle doesn't report in time that it works, the one that came with
// the app takes its place.
{
  const goBack = () => {
    const phone = JSON.parse(localStorage.getItem('phone') ?? '{}');
    const { bundle } = phone;
    if (!bundle || bundle.ready) return;
    phone.bundle = { ...bundle, current: null, next: null, previous: bundle.current, rollback: true };
    localStorage.setItem('phone', JSON.stringify(phone));
    location.replace('/');
  };
  addEventListener('error', ({ target }) => target instanceof HTMLScriptElement && goBack(), true);
  setTimeout(goBack, 10_000);
}
