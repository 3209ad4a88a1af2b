import fastify from 'fastify';

const server = fastify();
const address = await server.listen({
  port: Number(process.env['PORT'] ?? 4010),
  host: process.env['HOST'] ?? '127.0.0.1',
});
console.log(`SANDBOX ${address}`);
