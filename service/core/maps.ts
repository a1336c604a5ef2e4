/** The value for a key. If there is none yet, it is `first` from now on. */
export function getOrInsert<Key, Value>(map: Map<Key, Value>, key: Key, first: Value): Value {
  const value = map.get(key) ?? first;
  map.set(key, value);
  return value;
}
