namespace Gloamhold.Engine;

/// <summary>The meshes on the graphics card. A mesh is uploaded when it is first drawn, and removed when it has not been drawn for some time.</summary>
sealed class GpuMeshCache : IDisposable
{
    const int KeptFrames = 1200, CheckInterval = 300;

    readonly Dictionary<MeshData, GpuMesh> _meshes = [];
    readonly List<MeshData> _unused = [];
    long _frame;

    public GpuMesh this[MeshData mesh]
    {
        get
        {
            if (!_meshes.TryGetValue(mesh, out var gpuMesh))
                _meshes.Add(mesh, gpuMesh = new(mesh));
            gpuMesh.LastDrawnFrame = _frame;
            return gpuMesh;
        }
    }

    public void NextFrame()
    {
        if (++_frame % CheckInterval != 0)
            return;
        foreach (var (mesh, gpuMesh) in _meshes)
            if (_frame - gpuMesh.LastDrawnFrame > KeptFrames)
                _unused.Add(mesh);
        foreach (var mesh in _unused)
        {
            _meshes.Remove(mesh, out var gpuMesh);
            gpuMesh!.Dispose();
        }
        _unused.Clear();
    }

    public void Dispose()
    {
        foreach (var mesh in _meshes.Values)
            mesh.Dispose();
        _meshes.Clear();
    }
}
