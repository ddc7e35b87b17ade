// Play state and stored data are shared by the whole process, so tests run one after another. A slow test class that uses neither
// can have its own [Collection], and then runs in parallel.
[assembly: CollectionBehavior(CollectionBehavior.CollectionPerAssembly)]
