// The play state and the stores are there once for the process, so tests run one after another. A class that touches neither
// may have a [Collection] of its own, and runs beside the others: worth it for what takes long.
[assembly: CollectionBehavior(CollectionBehavior.CollectionPerAssembly)]
