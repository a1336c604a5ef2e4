// What a phone does for the app: a new bundle that doesn't say in time that it is good is taken back.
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
