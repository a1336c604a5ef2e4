import { DatabaseSync } from 'node:sqlite';

/** A file that a member has uploaded. */
export interface Upload {
  type: string;
  content: Uint8Array;
}

/** Uploads are only in the database, because many of them wouldn't fit into the service's memory. */
let database: DatabaseSync;

/** From now on, uploads are kept in this database. Those that it already contains are there again. */
export function keepUploadsIn(file: DatabaseSync): void {
  database = file;
  database.exec(
    'CREATE TABLE IF NOT EXISTS uploads (path TEXT PRIMARY KEY, type TEXT NOT NULL, content BLOB NOT NULL) STRICT',
  );
}

keepUploadsIn(new DatabaseSync(':memory:'));

/** Stores a file under the path at which it can be opened, in place of an earlier one. */
export const keepUpload = (path: string, { type, content }: Upload): void =>
  void database.prepare('INSERT OR REPLACE INTO uploads VALUES (?, ?, ?)').run(path, type, content);

export const uploadAt = (path: string): Upload | undefined =>
  database.prepare('SELECT type, content FROM uploads WHERE path = ?').get(path) as Upload | undefined;

export const deleteUploads = (): void => database.exec('DELETE FROM uploads');
