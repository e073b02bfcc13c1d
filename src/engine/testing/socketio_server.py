"""A Socket.IO server that is not ours, for SocketIoClient_test.cpp.

Prints its process id and port, then serves until it is killed, five minutes at most. With a certificate and a key it speaks TLS.
"""
import asyncio
import os
import socket
import ssl
import sys

import socketio
from aiohttp import web

server = socketio.AsyncServer(async_mode="aiohttp", transports=["websocket"], ping_interval=0.3, ping_timeout=2)
heard = []
second_is_answered = None


@server.event
async def connect(sid, environ):
    return "refuse" not in environ["QUERY_STRING"]


@server.event
async def request(sid, data):
    heard.append(data)
    if data == "first":
        await second_is_answered.wait()
    elif data == "second":
        asyncio.get_running_loop().call_later(0.05, second_is_answered.set)
    elif data == "heard":
        return heard
    elif data == "oddities":
        for name in ("open", "close", "error"):
            await server.emit(name, "forged", to=sid)
        await server.emit("message", b"\x00\x01", to=sid)
        await server.emit("message", "Für 音楽", to=sid)
    elif data == "flood":
        await server.emit("message", "x" * 1100000, to=sid)
    elif data == "disconnect":
        await server.disconnect(sid)
    return data


async def main():
    global second_is_answered
    second_is_answered = asyncio.Event()
    tls = None
    if len(sys.argv) > 1:
        tls = ssl.SSLContext(ssl.PROTOCOL_TLS_SERVER)
        tls.load_cert_chain(sys.argv[1], sys.argv[2])
    app = web.Application()
    server.attach(app)
    runner = web.AppRunner(app)
    await runner.setup()
    listener = socket.create_server(("127.0.0.1", 0))
    await web.SockSite(runner, listener, ssl_context=tls).start()
    print(os.getpid(), listener.getsockname()[1], flush=True)
    await asyncio.sleep(300)


asyncio.run(main())
