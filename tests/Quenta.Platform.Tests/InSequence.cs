// The process has only one stage and one clock.
[assembly: CollectionBehavior(DisableTestParallelization = true)]
