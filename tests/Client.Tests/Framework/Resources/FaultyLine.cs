using System.Collections.Concurrent;
using System.Globalization;
using System.Net;
using System.Net.Sockets;
using System.Runtime.InteropServices;
using System.Text;

namespace Client.Tests.Framework.Resources;

/// <summary>A proxy between the game and a real server that corrupts some responses.</summary>
internal sealed class FaultyLine : IDisposable
{
    public const int BytesBeforeStall = 100_000;

    private readonly TcpListener _listener = new(IPAddress.Loopback, 0);
    private readonly ConcurrentBag<TcpClient> _games = [];
    private readonly int _serverPort;

    public FaultyLine(int serverPort)
    {
        _serverPort = serverPort;
        _listener.Start();
        _ = Listen();
    }

    public enum Fault
    {
        None,
        Cut,
        Altered,
        Slow,
        Silent,

        /// <summary>Delivers the first <see cref="BytesBeforeStall"/> bytes and then nothing more.</summary>
        Stalled,
    }

    public Uri Address => new($"http://127.0.0.1:{((IPEndPoint)_listener.LocalEndpoint).Port}");

    /// <summary>The fault to inject, and a substring of the request URLs it applies to.</summary>
    public (Fault Fault, string Target) Spoils { get; set; }

    /// <summary>The number of responses to corrupt before the connection works normally.</summary>
    public int Times { get; set; } = int.MaxValue;

    public List<string> Asked { get; } = [];

    public void Dispose()
    {
        _listener.Dispose();
        foreach (var game in _games)
        {
            game.Dispose();
        }
    }

    private async Task Listen()
    {
        while (true)
        {
            var game = await _listener.AcceptTcpClientAsync();
            _games.Add(game);
            _ = Carry(game);
        }
    }

    private async Task Carry(TcpClient game)
    {
        using var line = game;
        using var server = new TcpClient();
        try
        {
            await server.ConnectAsync(IPAddress.Loopback, _serverPort);
            var fault = Fault.None;
            var delivered = 0;
            var requests = new RequestReader();
            var asking = Copy(line.GetStream(), server.GetStream(), packet =>
            {
                foreach (var path in requests.Read(packet.Span))
                {
                    fault = Spoils.Fault != Fault.None && path.Contains(Spoils.Target) && Times-- > 0 ? Spoils.Fault : Fault.None;
                    delivered = 0;
                    lock (Asked)
                    {
                        Asked.Add(path);
                    }
                }

                return Task.FromResult(packet);
            });
            var answering = Copy(server.GetStream(), line.GetStream(), async answer =>
            {
                switch (fault)
                {
                    case Fault.Cut:
                        await line.GetStream().WriteAsync(answer[..^1]);
                        throw new IOException("cut");
                    // A packet that holds only the head stays as it is: the fault is in the body.
                    case Fault.Altered when !answer.Span.EndsWith(RequestReader.EndOfHead):
                        answer.Span[^1] ^= 1;
                        break;
                    case Fault.Slow:
                        await Task.Delay(50);
                        break;
                    case Fault.Silent:
                    case Fault.Stalled when delivered >= BytesBeforeStall:
                        await Task.Delay(Timeout.Infinite);
                        break;
                }

                delivered += answer.Length;
                return answer;
            });
            await Task.WhenAny(asking, answering);
        }
        catch (Exception fault) when (fault is SocketException or IOException or ObjectDisposedException or InvalidOperationException)
        {
            // The client sees this as a closed connection.
        }
    }

    private static async Task Copy(NetworkStream from, NetworkStream to, Func<Memory<byte>, Task<Memory<byte>>> change)
    {
        var buffer = new byte[1 << 16];
        for (int count; (count = await from.ReadAsync(buffer)) > 0;)
        {
            await to.WriteAsync(await change(buffer.AsMemory(0, count)));
        }
    }

    /// <summary>Finds the requests in the bytes that the game sends, however they are split into packets.</summary>
    private sealed class RequestReader
    {
        private readonly List<byte> _head = [];
        private int _bodyLeft;

        public static ReadOnlySpan<byte> EndOfHead => "\r\n\r\n"u8;

        /// <summary>Returns the path of each request whose head ends in this packet.</summary>
        public List<string> Read(ReadOnlySpan<byte> packet)
        {
            List<string> paths = [];
            foreach (var next in packet)
            {
                if (_bodyLeft > 0)
                {
                    _bodyLeft--;
                    continue;
                }

                _head.Add(next);
                if (CollectionsMarshal.AsSpan(_head).EndsWith(EndOfHead))
                {
                    var lines = Encoding.ASCII.GetString([.. _head]).Split("\r\n");
                    var length = Array.Find(lines, line => line.StartsWith("Content-Length:", StringComparison.OrdinalIgnoreCase));
                    _bodyLeft = length == null ? 0 : int.Parse(length.Split(':')[1], CultureInfo.InvariantCulture);
                    _head.Clear();
                    paths.Add(lines[0].Split(' ')[1]);
                }
            }

            return paths;
        }
    }
}
