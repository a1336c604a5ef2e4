// Does what a phone does after an update: if the new bundle doesn't report in time that it works, the previous one
// comes back.
{
  const takeBack = () => {
    const phone = JSON.parse(localStorage.getItem('phone') ?? '{}');
    const { bundle } = phone;
    if (!bundle || bundle.ready) return;
    const { current, previous, failed } = bundle;
    phone.bundle = { ...bundle, current: previous, ready: true, failed: [...failed, current] };
    localStorage.setItem('phone', JSON.stringify(phone));
    location.replace(previous ? `/updates/${previous}/` : '/');
  };
  addEventListener('error', ({ target }) => target instanceof HTMLScriptElement && takeBack(), true);
  setTimeout(takeBack, 10_000);
}
