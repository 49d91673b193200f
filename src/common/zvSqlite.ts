import type { Database, SqlValue } from 'sql.js'

type Row = Record<string, SqlValue>

const dbName = 'zvSqlite'
const dbPath = '_downloads/zvSqlite.db'

let database: Database | undefined
let opening: Promise<Database> | undefined

/** A small SQLite database on the phone; the engine comes with its first use. Every operation opens it where need be. */
export const zvSqlite = {
  dbName,
  dbPath,
  isOpen: () => !!database,

  async openSqlite(): Promise<void> {
    await (opening ??= open().catch((error) => {
      opening = undefined
      throw error
    }))
  },

  async closeSqlite(): Promise<void> {
    await opening
    database?.close()
    database = opening = undefined
  },

  createTable: (name: string, columns: string) => zvSqlite.operationTable(`CREATE TABLE IF NOT EXISTS ${identifier(name)}(${columns})`),
  deleteTable: (name: string) => zvSqlite.operationTable(`DROP TABLE  ${identifier(name)}`),

  /** Changes data. Values stand as `?` in the statement; each row of them runs it once, all or none. */
  async operationTable(statement: string, rows: SqlValue[][] = [[]]): Promise<void> {
    await zvSqlite.openSqlite()
    const db = database!
    db.run('BEGIN')
    try {
      rows.forEach(values => db.run(statement, values))
      db.run('COMMIT')
    }
    catch (error) {
      db.run('ROLLBACK')
      throw error
    }
    await keep(db.export())
  },

  async selectTableData<T = Row>(query: string, values: SqlValue[] = []): Promise<T[]> {
    await zvSqlite.openSqlite()
    const statement = database!.prepare(query, values)
    const rows: T[] = []
    while (statement.step())
      rows.push(statement.getAsObject() as T)
    statement.free()
    return rows
  },
}

/** Names cannot be bound like values. */
function identifier(name: string) {
  if (!/^\w+$/.test(name))
    throw new Error(`No name for a table: ${name}`)
  return name
}

async function open(): Promise<Database> {
  const [{ default: start }, { default: engine }, file] = await Promise.all([import('sql.js'), import('sql.js/dist/sql-wasm-browser.wasm?url'), kept()])
  const { Database } = await start({ locateFile: () => engine })
  return database = new Database(file)
}

// The file itself lies in the browser's own database, under its path.

function files<T>(mode: IDBTransactionMode, use: (store: IDBObjectStore) => IDBRequest<T>): Promise<T> {
  return new Promise((resolve, reject) => {
    const request = indexedDB.open(dbName)
    request.onupgradeneeded = () => request.result.createObjectStore('files')
    request.onerror = () => reject(request.error)
    request.onsuccess = () => {
      const transaction = request.result.transaction('files', mode)
      const answer = use(transaction.objectStore('files'))
      transaction.oncomplete = () => resolve(answer.result)
      transaction.onabort = () => reject(transaction.error)
      request.result.close()
    }
  })
}

const kept = () => files<Uint8Array | undefined>('readonly', store => store.get(dbPath))
const keep = (file: Uint8Array) => files('readwrite', store => store.put(file, dbPath))
