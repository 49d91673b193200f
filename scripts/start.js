/*
 * Starts the development server and prints the demo accounts; `strictPort` makes a taken port an
 * error, answered with the next number, instead of a silent move.
 */
import { createServer } from 'vite'

const server = await createServer({ logLevel: 'warn', server: { strictPort: true } })
const { port } = server.config.server

try {
  await server.listen()
}
catch (error) {
  if (!String(error).includes('already in use'))
    throw error
  console.error(`Port ${port} is taken. Another one: PORT=${port + 1} npm start`)
  process.exit(1)
}

console.log(`
  Zolvan   http://localhost:${port}

  Demo accounts (password zolvan123, SMS code 246810, pay password 123456)
    13800000001  小林
    13800000002  阿杰
    13800000003  陈教练
`)
