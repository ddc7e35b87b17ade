// The play state and the stores are there once for the process.
[assembly: CollectionBehavior(DisableTestParallelization = true)]
