import { Pipe, type PipeTransform } from '@angular/core';

/** Turns a record into a list, in the record's own order. */
@Pipe({ name: 'keys' })
export class KeysPipe implements PipeTransform {
  transform<T>(record: Record<string, T> | null | undefined): { key: string; value: T }[] {
    return Object.entries(record ?? {}).map(([key, value]) => ({ key, value }));
  }
}

/** Keeps only the first entry for each value of a field. */
@Pipe({ name: 'uniqueByKey' })
export class UniqueByKeyPipe implements PipeTransform {
  transform<T>(list: readonly T[] | null | undefined, key: keyof T): T[] {
    const seen = new Set<unknown>();
    return (list ?? []).filter((entry) => !seen.has(entry[key]) && seen.add(entry[key]));
  }
}
