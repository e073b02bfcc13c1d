"""Two Socket.IO clients that are not ours play a room with a password, from the login to the replay.

For Battle_test.cpp; the argument is the stand-in's address.
"""
import asyncio
import sys

import socketio

SONG = {
    "songId": 2, "lykId": "fur-elise", "songName": "Für 音楽", "author": "Somebody",
    "midFile": "https://songs.invalid/a.mid", "mp3File": "https://songs.invalid/a.ogg", "previewFile": "",
    "forceUseS3": 0, "speedBegin": 1, "speedIncreaseAfterOneLoop": 0.25, "songTrackClip": "0;0;0",
    "songTrackSpeed": "1;1;1", "beginDistanceBySecond": 1900, "actionPhase": "", "isChangePitch": 0,
    "musicMidi": "", "noteVal": 250,
}


def holds(whole, **part):
    assert {key: whole.get(key) for key in part} == part, (whole, part)
    return whole


def rows(room):
    return [(p["rank"], p["user_name"], p["score"], p["status"]) for p in room["list_player_view"]]


class Player:
    async def enter(self, name):
        self.pushes = asyncio.Queue()
        self.client = socketio.AsyncClient(reconnection=False)
        self.client.on("message", self.pushes.put_nowait)
        await self.client.connect(sys.argv[1], socketio_path="battle/socket.io", transports=["websocket"], wait_timeout=20)
        self.sid = self.client.get_sid()
        holds(await self.ask(2, {"type": 2}), result_code=7)
        login = {"type": 1, "user_id": name, "user_name": name, "device_id": name, "version": 1, "maxReport": 3}
        holds(await self.ask(1, login), result_code=1, sid=self.sid, user_name=name, banTime=0)
        return self

    async def ask(self, kind, data=None):
        return await self.client.call("request", {"type": kind} if data is None else {"type": kind, "data": data})

    async def tell(self, kind, data=None):
        await self.client.emit("request", {"type": kind} if data is None else {"type": kind, "data": data})

    async def hear(self, kind, **part):
        return holds(await asyncio.wait_for(self.pushes.get(), 20), type=kind, **part)


async def main():
    host, guest = await Player().enter("Ada"), await Player().enter("Böb")

    async def both_hear(kind, **part):
        push = await host.hear(kind, **part)
        assert push == await guest.hear(kind, **part)
        return push

    room = holds(await host.ask(7, {"room_name": "音楽", "password": "secret"}), result_code=1, room_name="音楽",
                 password="HAVE_PASS", owner=host.sid, status=1, room_type=1, max_player=4, member_count=1,
                 auto_mode=False, time_to_start=30)
    number = room["unique_id"]
    listed = (await guest.ask(2, {"type": 2}))["room_list"]
    assert sorted(room["room_name"] for room in listed) == ["Practice room", "音楽"] and "secret" not in str(listed)
    holds(await guest.ask(8, {"unique_id": "1", "password": ""}), result_code=3)
    holds(await guest.ask(8, {"unique_id": number, "password": "guess"}), result_code=6)
    holds(await guest.ask(8, {"unique_id": number, "password": "secret"}), result_code=1, member_count=2)
    assert rows(await both_hear(1)) == [(1, "Ada", 0, 0), (2, "Böb", 0, 0)]

    await guest.tell(10, {"content": "Für 音楽"})
    await both_hear(2, sid=guest.sid, content="Für 音楽")
    await guest.tell(21, 0)
    await both_hear(15, sid=guest.sid, emo=0)
    holds(await host.ask(6, True), result_code=1, auto_mode=True)
    await both_hear(5, auto_mode=True)
    await host.tell(19)
    await both_hear(13)
    await host.tell(5, SONG)
    await both_hear(6, **SONG)

    await host.tell(12)
    await both_hear(4, status=2, songData=SONG)
    await host.tell(13)
    assert rows(await host.hear(7)) == [(1, "Ada", 0, 1), (2, "Böb", 0, 0)]
    await guest.tell(13)
    await both_hear(7)
    await both_hear(8)
    await guest.tell(11, 40)
    assert rows(await both_hear(9, status=3)) == [(1, "Böb", 40, 1), (2, "Ada", 0, 1)]
    await host.tell(15, 25)
    await both_hear(9)
    assert rows(await both_hear(11, status=4)) == [(1, "Böb", 40, 1), (2, "Ada", 25, 2)]

    await guest.ask(18, {"elo": 1020, "win": 1, "lose": 0})
    again = holds(await guest.ask(17), result_code=1, status=1, songData=SONG)
    assert rows(again) == [(1, "Ada", 0, 0), (2, "Böb", 0, 0)] and again["list_player_view"][1]["elo"] == 1020
    await both_hear(1)
    await host.client.disconnect()
    await guest.hear(3, reason=3)
    await guest.client.disconnect()
    print("played")


asyncio.run(main())
