// The stage and its clock are there once for the process.
[assembly: CollectionBehavior(DisableTestParallelization = true)]
