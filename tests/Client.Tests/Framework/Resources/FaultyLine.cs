using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;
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
            var asking = Copy(line.GetStream(), server.GetStream(), async request =>
            {
                var path = Encoding.ASCII.GetString(request.Span).Split(' ')[1];
                fault = Spoils.Fault != Fault.None && path.Contains(Spoils.Target) && Times-- > 0 ? Spoils.Fault : Fault.None;
                delivered = 0;
                lock (Asked)
                {
                    Asked.Add(path);
                }

                await Task.CompletedTask;
                return request;
            });
            var answering = Copy(server.GetStream(), line.GetStream(), async answer =>
            {
                switch (fault)
                {
                    case Fault.Cut:
                        await line.GetStream().WriteAsync(answer[..^1]);
                        throw new IOException("cut");
                    case Fault.Altered:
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
}
