Console.WriteLine("Quenta");
